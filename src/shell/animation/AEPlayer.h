#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "base/Game.h"
#include "engine/ui/Canvas.h"
#include "shell/animation/AESettings.h"

namespace game {

class AEPlayer;

// One moving layer of an animation: an object below the player's.
class AEParts : public Component {
public:
    using Detail = std::shared_ptr<const AELayerDetail>;

    void Setting();  // it moves and fades its own object, which is hidden for now
    void SetParts(Object& tf, CanvasGroup& cg);  // it moves and fades these instead
    // Both hide it. It stands from the player's upper left corner, unless its anchors are kept.
    void Initialize(Detail temp);
    void InitializeNoChangeAnchor(Detail temp);

    // Added to what the animation says: position and scale are taken away and divided by.
    void SetOffset(Vec2 position, Vec2 scale, float rotation);
    void SetCanvasGroup(float alpha);
    void UpdateWiggle(int /*speed*/, int pixel) { mWiggle = pixel; }  // it trembles every frame
    void AEUpdate(float playtime);

    const std::string& GetLayerName() const { return mDetail->layername; }
    AEPlayer* GetPlayer() const;  // one on the same object, or null
    // For that player, if there is one.
    void SetLoop(float timeS, float timeE);
    void Play();

    void onCreate() override { Setting(); }

private:
    static Detail none();
    void take(Detail detail);
    void anchor();

    Ref<Object> mMoved;
    Ref<CanvasGroup> mGroup;
    Detail mDetail = none();
    bool mIsAnchored = false;  // else it takes the corner when it is first posed
    int mWiggle = 0;           // pixels to each side
    Vec2 mOffsetPosition, mOffsetScale{1, 1};
    float mOffsetRotation = 0;
    friend class AEPlayer;
};

// Plays a keyframe animation: moves the objects below it that bear its layers' names. A layer that
// is itself such a player plays inside it.
//
//     <AEPlayer id="aeLevelUp" settings="LevelUp">
//         <Image id="star" sprite="icon_star_on"/>
//     </AEPlayer>
class AEPlayer : public Component {
public:
    bool isLoop = false;

    // Also while it plays. A layer without an object is left out; a broken animation shows nothing.
    void AESetting(AESettingsPtr settings);
    // In place of those found by name: one for each layer, in their order. Initialize follows.
    void PartsSetting(const std::vector<AEParts*>& parts);
    // Puts it in place of the parts of its name; then the first part is drawn above the others.
    void UpdatePartsSetting(AEParts& p);
    // Both pose nothing yet and hide the layers. Without either it plays as after the first.
    void Initialize();
    void InitializeNoAnchorChange();

    void SetDelayTime(float dtime) { mDelay = isLoop ? 0 : dtime; }
    void SetRunSpeed(float speed) { mSpeed = speed; }
    void SetLoop(float timeS, float timeE);  // from the end of a part back to its start; 0: none
    void SetPause(float timeP) { mPauseTime = timeP; }  // 0: none
    void SetTime(float stime);                          // its delay included
    void ResetTime();                                   // to 0, posing nothing

    // From the time where it stands. A broken animation is over in the next frame.
    void Play(std::function<void()> OnComplete = {}, std::function<void()> OnPause = {});
    void LoopPlay();    // again and again
    void OnLoopPlay();  // from its start
    void Pause();
    void Finish();                     // where it stands
    void Stop();                       // back at its start
    void SetCanvasGroup(float alpha);  // ends it, all of it at this opacity
    bool CheckPlay() const { return mIsPlaying; }

    float GetRunnningTime() const { return mTime; }
    float GetPlayTime() const { return mSettings->playtime; }
    AEParts* GetLayer(const std::string& layername) const;
    void UpdateEvent(float nowtime);  // fires those that are due, once in a run

    void onUpdate(const Tick& tick) override;

private:
    void findParts();
    void giveLayers(void (AEParts::*give)(AEParts::Detail));
    void pose(float time);
    template <class Call>
    void eachPart(Call&& call) const;
    template <class Call>
    void eachInner(Call&& call) const;

    AESettingsPtr mSettings = std::make_shared<const AESettings>();
    std::vector<Ref<AEParts>> mParts;  // one for each layer; null where it has no object
    std::vector<bool> mPlayedEvents;   // in this run
    // What a broken animation has hidden, and its opacity before.
    std::vector<std::pair<Ref<CanvasGroup>, float>> mHidden;
    std::function<void()> mOnComplete, mOnPause;
    float mDelay = 0, mTime = 0, mSpeed = 1;
    float mLoopStart = 0, mLoopEnd = 0, mPauseTime = 0;
    bool mIsPlaying = false, mHasGivenParts = false;
};

}  // namespace game
