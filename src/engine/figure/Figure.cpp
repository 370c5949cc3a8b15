// A figure's looks, its tracks and its time.
#include "engine/figure/Figure.h"

#include <limits>

#include "engine/core/Object.h"
#include "engine/core/Routine.h"

namespace engine {
namespace {

constexpr int kNone = FigureData::kNone;
constexpr double kForEver = std::numeric_limits<double>::infinity();

}  // namespace

void Figure::setData(FigureDataPtr data) {
    // The tracks are dropped while the old data is still held, as their notices copy that pointer
    // and point into what it owns.
    for (size_t track = 0; track < mTracks.size(); ++track) dropEntries(track);
    mTracks.clear();
    mData = std::move(data);
    mSkin = 0;
    mFlip = {startsFlippedX ? -1.f : 1.f, startsFlippedY ? -1.f : 1.f};
    mLag.assign(mData ? mData->bones.size() * FigureData::kChannels : 0, 0);
    mHasMoved = false;
    // Steps of the golden ratio keep any number of neighbours well apart.
    mPhase = std::fmod(static_cast<float>(object().siblingIndex()) * 0.618f, 1.f);
    resetSlots();
    tell();
}

bool Figure::setSkin(std::string_view name) {
    int skin = mData ? mData->skinNamed(name) : kNone;
    if (skin != kNone) mSkin = skin;
    return skin != kNone;
}

std::string_view Figure::skin() const {
    return mData ? mData->skins[mSkin].name : std::string_view();
}

bool Figure::show(std::string_view slotName, std::string_view pieceName) {
    int slot = mData ? mData->slotNamed(slotName) : kNone;
    if (slot == kNone) return false;
    int piece = mData->pieceNamed(slot, pieceName);
    if (piece == kNone && !pieceName.empty()) return false;
    // The newest id so far is the bar: with ids up to 3 given out, entries waiting in a queue
    // included, changes count again from entry 4 on.
    mSlots[slot] = {piece, mLastId};
    return true;
}

void Figure::resetSlots() {
    mSlots.clear();
    if (!mData) return;
    for (const auto& slot : mData->slots) mSlots.push_back({slot.shows});
}

// --- tracks ---

Figure::Entry Figure::entryFor(size_t track, const FigureData::Motion* motion, bool loops) {
    if (track >= mTracks.size()) mTracks.resize(track + 1);
    return {.motion = motion,
            .track = track,
            .id = ++mLastId,
            .loops = loops,
            .length = motion ? motion->length : 0};
}

bool Figure::play(size_t track, std::string_view name, bool loops) {
    const auto* motion = mData ? mData->motionNamed(name) : nullptr;
    if (motion) replace(entryFor(track, motion, loops), mData->mix);
    return motion;
}

bool Figure::queue(size_t track, std::string_view name, bool loops, double delay) {
    // An empty track starts the motion at once and the delay isn't used. Past this line there is
    // an entry, hence data too, since neither play nor fadeOut puts one there without it.
    if (!current(track)) return play(track, name, loops);
    const auto* motion = mData->motionNamed(name);
    if (!motion) return false;
    Entry entry = entryFor(track, motion, loops);
    Entry& before = mTracks[track].back();
    before.hasNext = true;
    entry.delay = delay > 0 ? delay : before.length;
    mTracks[track].push_back(entry);
    return true;
}

void Figure::fadeOut(size_t track, double seconds) {
    if (!mData) return;
    Entry entry = entryFor(track, nullptr, false);
    entry.length = seconds;
    // The entry has no motion and so no say in the pose; the fading itself is the mix, which takes
    // the same seconds.
    replace(entry, seconds);
}

// Holds the pose, swaps the entries, then measures the lag. Entries that were waiting are just
// disposed of, while the one that played is also interrupted and ended.
void Figure::replace(const Entry& entry, double mix) {
    beginChange();
    if (Entry* before = current(entry.track)) notice(interrupted, *before);
    dropEntries(entry.track);
    mTracks[entry.track].push_back(entry);
    endChange(mHasMoved ? mix : 0);
    mHasMoved = true;
    notice(started, entry);
    tell();
}

void Figure::clearTrack(size_t track) {
    if (!current(track)) return;
    beginChange();
    dropEntries(track);
    endChange(kForEver);
    tell();
}

void Figure::clearTracks() {
    if (!mData) return;
    beginChange();
    for (size_t track = 0; track < mTracks.size(); ++track) dropEntries(track);
    endChange(kForEver);
    tell();
}

void Figure::dropEntries(size_t track) {
    if (Entry* playing = current(track)) notice(ended, *playing);
    for (const Entry& entry : mTracks[track]) notice(disposed, entry);
    mTracks[track].clear();
}

Figure::Entry* Figure::current(size_t track) {
    return track < mTracks.size() && !mTracks[track].empty() ? &mTracks[track].front() : nullptr;
}

// --- time ---

void Figure::onUpdate(const Tick& tick) {
    double dt = tick.dt * timeScale;
    if (dt <= 0) return;
    // Goes first, because a hand-over in advance sets the mix time to what is left of the frame.
    mMixTime += dt;
    for (size_t track = 0; track < mTracks.size(); ++track) advance(track, dt);
    tell();
}

void Figure::advance(size_t track, double dt) {
    std::vector<Entry>& entries = mTracks[track];
    while (!entries.empty() && entries[0].timeScale > 0) {
        Entry& entry = entries[0];
        double from = entry.time, to = from + dt * entry.timeScale;
        // Without a next entry this is infinite, so the loop returns below and goes no further. A
        // delay that had already passed when the next was queued means now, not a step back in
        // time.
        double handOver = entry.hasNext ? std::max(from, entries[1].delay) : kForEver;
        entry.time = std::min(to, handOver);
        noticePassing(entry, from);
        if (to < handOver) {
            if (!entry.motion && !entry.hasNext && entry.isComplete()) dropEntries(track);
            return;
        }
        // At speed 2, going from 0.9 to 1.1 with the hand-over at 1 leaves 0.1 of the entry's
        // time, which is 0.05 of the frame. It is worked out before the erase, which puts another
        // entry where `entry` refers.
        dt = (to - handOver) / entry.timeScale;  // what is left of the frame is the next one's
        beginChange();
        for (auto* signal : {&interrupted, &ended, &disposed}) notice(*signal, entry);
        entries.erase(entries.begin());
        endChange(mData->mix);
        mMixTime = dt;
        notice(started, entries[0]);
    }
}

void Figure::noticePassing(const Entry& entry, double from) {
    if (!entry.motion) return;
    // With a length of 1, going from 0.9 to 1.1 walks pass 0 for keys after 0.9, notes completed,
    // then takes keys up to 0.1 from pass 1.
    for (double pass = entry.loops ? std::floor(from / entry.length) : 0;; ++pass) {
        double begin = pass * entry.length, end = (pass + 1) * entry.length;
        for (const auto& key : entry.motion->events) {
            double at = begin + key.time;
            // A key at 0 isn't after a start at 0, so the first step that really moves takes it
            // in; a step of no length leaves it for the next.
            bool isAhead = at > from || (from == 0 && entry.time > 0);
            if (isAhead && at <= entry.time) mNotices.push_back({nullptr, entry, &key.name, mData});
        }
        if (entry.time < end) return;
        if (from < end) notice(completed, entry);
        if (!entry.loops) return;
    }
}

void Figure::notice(Signal<const Entry&>& signal, const Entry& entry) {
    if (signal.hasListeners()) mNotices.push_back({&signal, entry, nullptr, mData});
}

// Only once the tracks are in order, and one after another, whatever the receivers do.
void Figure::tell() {
    if (mIsTelling) return;
    mIsTelling = true;
    // Receivers can add notices while this runs, since their own calls to tell return at once.
    // Hence the index, and the move out of a vector that may grow and shift.
    for (size_t i = 0; i < mNotices.size(); ++i) {
        Notice notice = std::move(mNotices[i]);
        if (notice.signal) {
            notice.signal->raise(notice.entry);
        } else {
            event.raise(notice.entry, *notice.name);
        }
    }
    mNotices.clear();
    mIsTelling = false;
}

}  // namespace engine
