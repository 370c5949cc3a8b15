/*
 * Sends out particles and draws them from what was drawn by lot at their birth and their present
 * age. play sets the clock of a pass; onUpdate ages the particles, drops those that are over, and
 * then walks through the frame pass by pass, where emitBetween has add create new ones. placeOf
 * computes a place straight from the age, for the floor test as well as for onPaint, so no
 * position is stored or moved on. Starting, pausing, stopping and clearing go through withNested
 * to the systems below.
 */
#include "engine/sprites/ParticleSystem.h"

#include <algorithm>
#include <array>

#include "engine/core/Engine.h"

namespace engine {
namespace {

constexpr float kRadians = kPi / 180, kTurn = 2 * kPi;
constexpr float kShortestPass = 0.01f;
constexpr int kMostAtOnce = 2000;  // of one system, whatever its file asks for

Vec2 towards(float degrees) {
    return {std::cos(degrees * kRadians), std::sin(degrees * kRadians)};
}

}  // namespace

template <class Call>
void ParticleSystem::withNested(Call&& call) const {
    object().walk([&](Object& below) {
        if (auto* system = below.get<ParticleSystem>()) call(*system);
        return true;
    });
}

// A paused system just goes on from where it was in its pass. Otherwise the clock is set to minus
// the delay, so a pass that is already running begins anew.
void ParticleSystem::play() {
    withNested([](ParticleSystem& system) {
        if (!system.isActive() || std::exchange(system.mIsPaused, false)) return;
        system.mParticles.reserve(system.mostAtOnce());
        system.mTime = -std::max(system.settings.delay, 0.f);
        system.mIsEmitting = true;
    });
}

void ParticleSystem::pause() {
    withNested([](ParticleSystem& system) { system.mIsPaused = true; });
}

// Lifting the pause lets those in the air age to their end, and dropping the owed start keeps
// onEnable from starting the system again.
void ParticleSystem::stop() {
    withNested([](ParticleSystem& system) {
        system.mIsEmitting = system.mIsPaused = system.mOwesStart = false;
    });
}

void ParticleSystem::clear() {
    withNested([](ParticleSystem& system) { system.mParticles.clear(); });
}

// It needs no play before it: onUpdate ages whatever is in the air, even when no pass runs.
void ParticleSystem::emit(int count) {
    for (int i = 0; i < count; ++i) add(0);
}

bool ParticleSystem::isPlaying() const {
    bool plays = false;
    withNested([&](const ParticleSystem& system) {
        plays = plays || (!system.mIsPaused && (system.mIsEmitting || system.count() > 0));
    });
    return plays;
}

// No two alike, but the same in every run.
void ParticleSystem::onCreate() {
    static std::minstd_rand seeds;
    mRandom.seed(seeds() ^ 0x2545F491u);
}

void ParticleSystem::onStart() {
    mOwesStart = playsAtStart;
    onEnable();
}

// What is started ahead of its first showing is hidden again at once, and a window that opens anew
// is the same object.
void ParticleSystem::onEnable() {
    if (mOwesStart) play();
}

// The owed start is left as it is, so that onEnable can begin again with an empty air.
void ParticleSystem::onDisable() {
    mIsEmitting = mIsPaused = false;
    mParticles.clear();
}

void ParticleSystem::onUpdate(const Tick& tick) {
    // The debt is settled here and not in play, so a start that is hidden before any update isn't
    // used up. A looping system keeps owing until stop, and so returns whenever it is enabled.
    mOwesStart = mOwesStart && isLooping;
    if (mIsPaused || (!mIsEmitting && mParticles.empty())) return;
    auto dt = static_cast<float>(tick.dt);
    for (Particle& particle : mParticles) particle.age += dt;
    std::erase_if(mParticles,
                  [](const Particle& particle) { return particle.age >= particle.life; });
    if (floor) endAtFloor();

    // A looping pass of length 0 would use up no time, and the loop below would not end.
    const float pass = std::max(settings.duration, kShortestPass);
    int room = kMostAtOnce - static_cast<int>(count());
    while (mIsEmitting && dt > 0) {
        // A frame can cross the end of a pass. With a pass of 1, the clock at 0.9 and dt 0.25, it
        // emits from 0.9 to 1 with 0.15 left over, then from 0 to 0.15 in the next pass if it
        // loops.
        bool endsPass = mTime + dt >= pass;
        float to = endsPass ? pass : mTime + dt;
        dt = endsPass ? mTime + dt - pass : 0;
        if (to > 0) emitBetween(std::max(mTime, 0.f), to, dt, room);
        mTime = endsPass ? 0 : to;
        if (endsPass) mIsEmitting = isLooping;
    }
}

void ParticleSystem::endAtFloor() {
    Matrix toOwn;
    // An object that is scaled to nothing has no way back into its own space, so there is no
    // height to compare.
    if (!object().toWorld().invert(toOwn)) return;
    const float height = toOwn.apply(floor->worldPosition()).y;
    std::erase_if(mParticles, [&](const Particle& one) { return placeOf(one).y < height; });
}

// Each is born at its own moment, however long the frame was.
void ParticleSystem::emitBetween(float from, float to, float ageAtEnd, int& room) {
    // The clock is exactly 0 just at the start of a pass, after a delay too, so the burst comes
    // once in each.
    if (from == 0) {
        for (int i = 0; i < settings.burst && room > 0; ++i, --room) add(to + ageAtEnd);
    }
    const float rate = settings.rate;
    // Births fall on whole multiples of 1 / rate. At rate 10, the step from 0.25 to 0.45 gives n =
    // 3 and 4, aged 0.15 and 0.05 at its end. One exactly at the end is left to the next step, so
    // none comes twice; rate 0 gives none.
    for (float n = std::ceil(from * rate); n < to * rate && room > 0; ++n, --room)
        add(to - n / rate + ageAtEnd);
}

// An estimate for reserving memory. Looping with duration 1, life 2.5, burst 10 and rate 4, up to
// 4 passes overlap: 4 * 11 + 10 + 1 = 55.
size_t ParticleSystem::mostAtOnce() const {
    const ParticleSettings& s = settings;
    float pass = std::max(s.duration, kShortestPass), life = std::max(s.life.from, s.life.to);
    float passes = isLooping ? std::ceil(life / pass) + 1 : 1;
    float most = passes * static_cast<float>(s.burst + 1) + s.rate * life + 1;
    return static_cast<size_t>(std::clamp<float>(most, 0, kMostAtOnce));
}

// The generator gives 31 bits; the upper 24 fit a float exactly, so the result can't round up to
// 1.
float ParticleSystem::chance() {
    return static_cast<float>(mRandom() >> 7) / (1 << 24);
}

void ParticleSystem::add(float age) {
    const ParticleSettings& s = settings;
    unsigned number = mBorn++;
    auto oneOf = [&](size_t count) { return (s.isEven ? number : mRandom() >> 7) % count; };
    float share = chance();
    if (s.isEven) {
        // A burst fans out; one after another, they keep the golden angle, which never repeats.
        auto burst = static_cast<size_t>(s.burst);
        // A burst of 4 gets the shares 0.125, 0.375, 0.625 and 0.875: over 0 to 360 degrees, that
        // is 45, 135, 225 and 315.
        share = burst ? (static_cast<float>(oneOf(burst)) + 0.5f) / static_cast<float>(burst)
                      : static_cast<float>(std::fmod(number * 0.618034, 1));
    }
    // Braces are evaluated in order, so moving a member changes what every later one draws from
    // the same seed. Colours and cells must not be empty, as oneOf takes a remainder by their
    // number.
    Particle particle{.age = age,
                      .life = s.life.at(chance()),
                      .start = s.area * Vec2{chance() - 0.5f, chance() - 0.5f},
                      .direction = s.direction.at(share),
                      .radius = s.radius.at(chance()),
                      .speed = s.speed.at(chance()),
                      .orbit = s.orbit.at(chance()),
                      .size = s.across.at(chance()),
                      .angle = s.angle.at(chance()),
                      .spin = s.spin.at(chance()),
                      .flutter = s.flutter.at(chance()),
                      .phase = chance() * kTurn,
                      .color = s.colors[oneOf(s.colors.size())],
                      .cell = static_cast<int>(oneOf(static_cast<size_t>(s.sheet.count())))};
    // One that would be over before the frame ends is not kept. This also keeps out a life of 0,
    // by which onPaint would divide.
    if (age < particle.life) mParticles.push_back(particle);
}

Vec2 ParticleSystem::placeOf(const Particle& p) const {
    const ParticleSettings& s = settings;
    // With drag, the way levels off at speed / drag: speed 3 and drag 2 lead at most 1.5 far. The
    // fall uses the same drag and nears a steady speed; without drag it is half the square of the
    // age.
    float travelled = s.drag > 0 ? (1 - std::exp(-s.drag * p.age)) / s.drag : p.age;
    float fallen = s.drag > 0 ? (p.age - travelled) / s.drag : p.age * p.age / 2;
    Vec2 out = towards(p.direction + p.orbit * p.age) * (p.radius + p.speed * travelled);
    Vec2 place = p.start + Vec2{out.x, out.y * s.squash} + s.gravity * fallen;
    if (s.sway.x != 0) {
        float eased = std::min(1.f, p.age * 3);  // it starts where it was born
        place.x += s.sway.x * eased * std::sin(p.phase + kTurn * s.sway.y * p.age);
    }
    return place;
}

void ParticleSystem::onPaint(Painter& painter, const Rect&) {
    const ParticleSettings& s = settings;
    if (mParticles.empty() || !s.sheet.sprite) return;
    // The screen's right and up, in the object's space.
    const Matrix m = painter.toPixels();
    float area = m.x.x * m.y.y - m.x.y * m.y.x;
    if (area == 0) return;
    // The inverse of the matrix, scaled by the root of its area, keeps pictures undistorted. Where
    // the object is stretched 4 by 1, a width of 1 becomes 2 pixels, and so does the height of a
    // square cell. The sign of the area undoes a mirroring.
    float back = std::sqrt(std::abs(area)) / area;
    const Vec2 right = Vec2{m.y.y, -m.x.y} * back, up = Vec2{-m.y.x, m.x.x} * back;
    const Vec2 cell = s.sheet.cellSize();

    std::array<Vertex, 256> corners;
    size_t count = 0;
    auto flush = [&] {
        painter.quads({corners.data(), std::exchange(count, 0)}, s.sheet.sprite->texture.get());
    };
    if (s.material) painter.setMaterial(s.material.get());
    for (const Particle& p : mParticles) {
        float part = p.age / p.life, angle = p.angle + p.spin * p.age;
        if (s.rock.x != 0) angle += s.rock.x * std::sin(p.phase + kTurn * s.rock.y * p.age);
        if (s.isAligned) {
            // The direction is measured on the screen, since the picture is turned there; 90 is
            // taken off because its top points up at angle 0. Gravity and sway don't tilt it.
            Vec3 way = m.turn(towards(p.direction + p.orbit * p.age) * Vec2{1, s.squash});
            angle += std::atan2(way.y, way.x) / kRadians - 90;
        }
        float halfWidth = p.size * s.grow.at(part) / 2;
        float halfHeight = halfWidth * s.stretch * cell.y / cell.x;
        if (p.flutter != 0) halfHeight *= std::cos(p.phase + kTurn * p.flutter * p.age);
        Vec2 turn = towards(angle), place = placeOf(p);
        Vec2 along = (right * turn.x + up * turn.y) * halfWidth;
        Vec2 across = (up * turn.x - right * turn.y) * halfHeight;
        Rect uv = s.sheet.uv(p.cell);
        uint32_t color = p.color.withAlpha(p.color.a * s.fade.at(part)).packed();
        auto corner = [&](Vec2 at, float u, float v) {
            corners[count++] = {at.x, at.y, u, v, color};
        };
        corner(place - along - across, uv.x, uv.y);
        corner(place + along - across, uv.right(), uv.y);
        corner(place + along + across, uv.right(), uv.top());
        corner(place - along + across, uv.x, uv.top());
        // The buffer holds 64 whole quads, so it fills up exactly after a fourth corner.
        if (count == corners.size()) flush();
    }
    // The rest must go out while the material is still set.
    flush();
    if (s.material) painter.setMaterial(nullptr);
}

}  // namespace engine
