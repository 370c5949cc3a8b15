#pragma once

#include <memory>
#include <random>
#include <vector>

#include "engine/core/Component.h"
#include "engine/sprites/Curve.h"
#include "engine/sprites/SpriteSheet.h"

namespace engine {

// What a system sends out, and what becomes of it; README.md tells more. Lengths are in the units
// of the system's object, times in seconds, angles in degrees, counter-clockwise from the right.
struct ParticleSettings {
    // When they come
    float delay = 0, duration = 1;
    int burst = 0;   // at the start of each pass
    float rate = 0;  // a second, while a pass lasts
    Range life{1, 1};

    // Where they start, and where they go
    Vec2 area;     // anywhere in a box of this size
    Range radius;  // and so far along their direction
    Range direction{90, 90};
    bool isEven = false;  // directions, colours and cells go round in turn, not by chance
    Range speed;
    float drag = 0;  // how quickly the speed is lost
    Vec2 gravity;
    Range orbit;       // degrees a second about the object's place
    float squash = 1;  // of heights along the direction: below 1, circles lie on the floor
    Vec2 sway;         // how far to each side, and how often a second

    // How they look
    SpriteSheet sheet;
    std::shared_ptr<const Material> material;
    Range across{1, 1};  // the width of one
    float stretch = 1;   // of the picture's height
    Range angle, spin;
    Vec2 rock;               // how many degrees to each side, and how often a second
    Range flutter;           // turns a second about its own level axis, as paper falls
    bool isAligned = false;  // the picture's top points along the direction
    std::vector<Color> colors{Color{}};
    Curve<float> grow{{{0, 1}}}, fade{{{0, 1}}};  // over its life
};

// Sends out small pictures that fly, turn and fade. They always face the viewer, upright and never
// mirrored, whatever the object does to their places. Its operations hold for the systems below its
// object, too, so that an effect is one system with others nested in it. It goes by game time,
// drawn or not; where it is drawn is told by a SortGroup on its object or above.
class ParticleSystem : public Component {
public:
    ParticleSettings settings;
    bool isLooping = false;
    bool playsAtStart = false;
    Ref<Object> floor;  // those that have sunk below its place are gone

    // Goes on after a pause, and otherwise starts a pass; those in the air stay.
    void play();
    void pause();
    void stop();           // no more come; those in the air live on
    void clear();          // those in the air are gone
    void emit(int count);  // of this system alone, at once

    // Some are still to come or in the air, and it isn't paused.
    bool isPlaying() const;
    size_t count() const { return mParticles.size(); }  // of this system alone

    void onCreate() override;
    void onStart() override;
    void onEnable() override;
    void onUpdate(const Tick& tick) override;
    void onDisable() override;
    void onPaint(Painter& painter, const Rect&) override;

private:
    // What it was born with. All else follows from its age, so that a frame that isn't drawn costs
    // next to nothing and the frame rate changes no path.
    struct Particle {
        float age, life;
        Vec2 start;
        float direction, radius, speed, orbit;
        float size, angle, spin, flutter, phase;
        Color color;
        int cell;
    };
    template <class Call>
    void withNested(Call&& call) const;
    void emitBetween(float from, float to, float ageAtEnd, int& room);
    void add(float age);
    void endAtFloor();
    Vec2 placeOf(const Particle& particle) const;
    size_t mostAtOnce() const;
    float chance();

    std::vector<Particle> mParticles;  // the oldest first
    std::minstd_rand mRandom;
    float mTime = 0;  // in the pass; below 0 during the delay
    unsigned mBorn = 0;
    bool mIsEmitting = false, mIsPaused = false;
    bool mOwesStart = false;  // it starts by itself at its next showing
};

}  // namespace engine
