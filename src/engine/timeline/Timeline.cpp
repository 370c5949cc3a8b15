/*
 * Runs the clips and tracks below an object along one clock. play() turns each clip into a start
 * and an end edge, sorted by time, and onUpdate() has moveTo() show the tracks, pass the edges
 * that are due and tell the clips the time. The controls' hooks called on the way may stop or
 * restart the timeline, so moveTo() compares mStops to see whether its own run is still on.
 */
#include "engine/timeline/Timeline.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"

namespace engine {

void ControlClip::onBuilt(Object& layout) {
    if (!sourceId.empty()) source = &Binder::as<Object>(sourceId, layout.findByName(sourceId));
}

void ControlClip::start() {
    mIsRunning = true;
    if (!source) return;
    try {
        if (spawned) mInstance = &spawned->instantiate(*source);
    } catch (const LayoutError& error) {
        logError(error.what());  // the show goes on without it
    }
    std::vector<Ref<TimeControl>> controls;
    for (const auto& component : source->components()) {
        if (auto* control = dynamic_cast<TimeControl*>(component.get()))
            controls.push_back(control);
    }
    for (const Ref<TimeControl>& control : controls) {
        if (!control || !mIsRunning) continue;
        // The control is listed before its hook runs, so that a stop() from inside the hook
        // reaches it as well; mIsRunning then keeps the rest from starting.
        mControls.push_back(control);
        control->onClipStart();
    }
}

// A hook that stops the timeline empties the list.
void ControlClip::setTime(double time) {
    for (size_t i = 0; i < mControls.size(); ++i) {
        if (mControls[i]) mControls[i]->onClipTime(time - at);
    }
}

void ControlClip::stop() {
    mIsRunning = false;
    if (mInstance) mInstance->destroy();
    // The list is taken away first: a hook that leads back here finds it empty, and no control is
    // told of the end twice.
    for (const Ref<TimeControl>& control : std::exchange(mControls, {})) {
        if (control) control->onClipStop();
    }
}

void ObjectTrack::onBuilt(Object& layout) {
    mTarget = &Binder::as<Object>(targetId, layout.findByName(targetId));
}

void Timeline::play() {
    stop();
    const auto tracks = object().findAll<ObjectTrack>();
    const auto clips = object().findAll<ControlClip>();
    mTracks.assign(tracks.begin(), tracks.end());
    mClips.assign(clips.begin(), clips.end());
    mEdges.clear();
    for (ControlClip* clip : clips) {
        mEdges.push_back({clip->at, clip, true});
        mEdges.push_back({clip->at + std::max(clip->length, 0.f), clip, false});
    }
    // Stable, so that a clip of no length still starts before it stops, for its start was added
    // first.
    std::ranges::stable_sort(mEdges, {}, &Edge::time);
    mEnd = mEdges.empty() ? 0 : mEdges.back().time;
    for (const ObjectTrack* track : tracks) mEnd = std::max<double>(mEnd, track->end());
    mPassed = 0;
    mIsPlaying = true;
    moveTo(0);
}

void Timeline::stop() {
    if (!std::exchange(mIsPlaying, false)) return;
    const unsigned stops = ++mStops;
    for (size_t i = 0; i < mClips.size() && stops == mStops && !mIsPlaying; ++i) {
        if (mClips[i]) mClips[i]->stop();
    }
}

ControlClip* Timeline::findClip(std::string_view track, std::string_view clip) const {
    for (const ControlTrack* row : object().findAll<ControlTrack>()) {
        if (row->object().name != track) continue;
        Object* found = row->object().findByName(clip);
        return found ? found->get<ControlClip>() : nullptr;
    }
    return nullptr;
}

void Timeline::onUpdate(const Tick& tick) {
    if (mIsPlaying) moveTo(mTime + tick.dt);
}

// Every edge on the way is passed in its turn, however long the frame was.
void Timeline::moveTo(double time) {
    const unsigned stops = mStops;
    mTime = std::min(time, mEnd);
    for (const Ref<ObjectTrack>& track : mTracks) {
        if (track && track->mTarget) track->show(*track->mTarget, static_cast<float>(mTime));
    }
    while (stops == mStops && mPassed < mEdges.size() && mEdges[mPassed].time <= mTime) {
        // Copied and counted before the call, since a hook may play() anew and rebuild mEdges. A
        // clip from 1 to 1.2 is both started and stopped here by a frame from 0.9 to 1.4.
        const Edge edge = mEdges[mPassed++];
        if (edge.clip) edge.isStart ? edge.clip->start() : edge.clip->stop();
    }
    for (size_t i = 0; stops == mStops && i < mClips.size(); ++i) {
        if (mClips[i]) mClips[i]->setTime(mTime);
    }
    if (stops == mStops && mTime >= mEnd) stop();
}

}  // namespace engine
