#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/figure/FigureData.h"

namespace engine {

// A cut-out figure that stands on its object's origin and plays motions. Time passes in every
// active frame; the pose is only worked out for who draws it or asks for it. A SortGroup on its
// object gives it a place of its own in the draw order.
class Figure : public Component {
public:
    // One motion on a track: playing, or waiting for its turn.
    struct Entry {
        const FigureData::Motion* motion = nullptr;  // null: the track fades out
        size_t track = 0;
        uint64_t id = 0;  // no two of a figure have the same
        bool loops = false;
        bool hasNext = false;
        double time = 0;    // counts on through loops, and past the end
        double length = 0;  // of one pass
        double delay = 0;   // how long the one before it plays
        float timeScale = 1;

        std::string_view name() const { return motion ? motion->name : std::string_view(); }
        bool isComplete() const { return time >= length; }  // a loop, too, after its first pass
    };

    float timeScale = 1;
    Color color;
    // A line around the whole figure, not around each piece; in the figure's own units.
    float outlineWidth = 0;
    Color outlineColor{0, 0, 0, 1};
    bool startsFlippedX = false, startsFlippedY = false;  // with the next setData

    // --- what it looks like ---
    // Begins anew: first skin, at rest, no tracks. Without data nothing shows and nothing plays.
    void setData(FigureDataPtr data);
    const FigureDataPtr& data() const { return mData; }
    // These are false, and change nothing, when a name isn't there.
    bool setSkin(std::string_view name);
    std::string_view skin() const;
    // An empty name hides the slot. It overrules the motions that are playing; later ones show what
    // they have keys for, and then it is back.
    bool show(std::string_view slot, std::string_view piece);
    void resetSlots();  // forgets what show() has said
    // What it shows now; empty for nothing.
    std::string_view shown(std::string_view slot);
    // Where a bone is now: in the figure, or seen from its parent. (0, 0) when there is none.
    Vec2 bonePosition(std::string_view bone, bool isInFigure = true);

    // --- its tracks; a higher one overrules what it has keys for ---
    // In place of all that the track has. False, and nothing changes, when there is no such motion.
    bool play(size_t track, std::string_view motion, bool loops);
    // Begins when the one before it has played for `delay` seconds; with 0, for one pass.
    bool queue(size_t track, std::string_view motion, bool loops, double delay = 0);
    void fadeOut(size_t track, double seconds);
    // The bones stay as they stand until the next motion, which starts from there.
    void clearTrack(size_t track);
    void clearTracks();
    Entry* current(size_t track);  // for use at once; null when nothing plays there
    size_t trackCount() const { return mTracks.size(); }  // the empty ones, too

    // Receivers may do anything to the figure. An entry that has begun is interrupted if another
    // takes its place, and ends either way; every entry is disposed of at last.
    Signal<const Entry&> started, interrupted, ended, disposed;
    Signal<const Entry&> completed;  // after each pass
    Signal<const Entry&, const std::string&> event;

    void onUpdate(const Tick& tick) override;
    void onPaint(Painter& painter, const Rect&) override;

private:
    struct Notice {
        Signal<const Entry&>* signal;  // null for an event
        Entry entry;
        const std::string* name;
        FigureDataPtr data;  // which both point into
    };
    struct SlotState {
        int piece;
        uint64_t overrules = 0;  // the entries up to this id
    };
    // From the figure at rest to where a bone has taken it.
    struct Placing {
        Vec2 x{1, 0}, y{0, 1}, origin;
        Vec2 turn(Vec2 v) const { return x * v.x + y * v.y; }
        Vec2 apply(Vec2 p) const { return turn(p) + origin; }
    };

    Entry entryFor(size_t track, const FigureData::Motion* motion, bool loops);
    void replace(const Entry& entry, double mix);
    void dropEntries(size_t track);
    void advance(size_t track, double dt);
    void noticePassing(const Entry& entry, double from);
    void notice(Signal<const Entry&>& signal, const Entry& entry);
    void tell();

    // In FigurePose.cpp:
    float timeIn(const Entry& entry) const;
    void poseByTracks(std::vector<float>& pose) const;
    void beginChange();
    void endChange(double mix);
    void poseNow();
    void placeBones();
    const std::vector<int>* arrangeSlots();
    void addCutout(const FigureData::Cutout& cutout);
    void paintOutline(Painter& painter);

    FigureDataPtr mData;
    int mSkin = 0;
    Vec2 mFlip{1, 1};
    std::vector<SlotState> mSlots;
    std::vector<std::vector<Entry>> mTracks;  // the first of each plays
    uint64_t mLastId = 0;
    std::vector<Notice> mNotices;
    bool mIsTelling = false;

    // Mixing: how far the bones were from where the tracks want them, when these last changed.
    std::vector<float> mLag;
    double mMixTime = 0, mMixLength = 0;
    bool mHasMoved = false;  // the first motion has nothing to be mixed with
    float mPhase = 0;        // where those begin that may do so anywhere

    std::vector<float> mPose;
    std::vector<Placing> mBones;
    std::vector<int> mShown;
    std::vector<Vertex> mCorners, mOutline;
    std::shared_ptr<const Material> mSilhouette;
};

}  // namespace engine
