#pragma once

#include <vector>

#include "engine/core/Engine.h"
#include "engine/layout/Template.h"

namespace engine {

// What a control clip drives, if it is on the clip's source object.
class TimeControl : public Component {
public:
    virtual void onClipStart() {}
    virtual void onClipTime(double /*sinceStart*/) {}
    virtual void onClipStop() {}  // the clip has ended, or the timeline was stopped
};

// A stretch of time for which the controls of an object run, and a template stands below it.
class ControlClip : public Component {
public:
    float at = 0, length = 0;
    std::string sourceId;  // anywhere in the layout; empty: code gives it its source
    Ref<Object> source;
    TemplatePtr spawned;

    void onBuilt(Object& layout) override;

private:
    void start();
    void setTime(double time);
    void stop();

    std::vector<Ref<TimeControl>> mControls;  // those that have been started
    Ref<Object> mInstance;
    bool mIsRunning = false;
    friend class Timeline;
};

// A row of control clips, which are its object's children.
class ControlTrack : public Component {};

// Makes an object what it is at a time.
class ObjectTrack : public Component {
public:
    std::string targetId;  // anywhere in the layout

    virtual float end() const = 0;
    virtual void show(Object& target, float time) const = 0;
    void onBuilt(Object& layout) override;

private:
    Ref<Object> mTarget;
    friend class Timeline;
};

// Plays the tracks below its object, in game time, until the last has ended. See README.md.
class Timeline : public Component {
public:
    void play();  // from the start, which shows at once
    void stop();  // objects stay as they are; the clips that run are stopped
    bool isPlaying() const { return mIsPlaying; }
    double time() const { return mTime; }

    // The first of that name on the first track of that name; null when there is none.
    ControlClip* findClip(std::string_view track, std::string_view clip) const;

    void onUpdate(const Tick& tick) override;
    void onDisable() override { stop(); }

private:
    // Where a clip starts or ends.
    struct Edge {
        float time;
        Ref<ControlClip> clip;
        bool isStart;
    };
    void moveTo(double time);

    // Some may stand in what a clip has spawned, and go with it.
    std::vector<Ref<ObjectTrack>> mTracks;
    std::vector<Ref<ControlClip>> mClips;
    std::vector<Edge> mEdges;  // by their times
    size_t mPassed = 0;        // of the edges
    double mTime = 0, mEnd = 0;
    unsigned mStops = 0;  // tells that a hook has stopped it, though it may play again
    bool mIsPlaying = false;
};

// Keeps a template of the layout for code that gives it to a clip.
class TemplateSlot : public Component {
public:
    TemplatePtr kept;
};

}  // namespace engine
