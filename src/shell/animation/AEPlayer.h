#pragma once

#include <functional>
#include <vector>

#include "base/Game.h"
#include "engine/ui/Canvas.h"
#include "shell/animation/AESettings.h"

namespace game {

class AEPlayer;

// One moving layer of an animation: an object below the player's.
class AEParts : public Component {
public:
    void Initialize(const AELayerDetail& temp);  // stands from the player's upper left corner
    void InitializeNoChangeAnchor(const AELayerDetail& temp);
    // Added to what the animation says: position and scale are taken away and divided by.
    void SetOffset(Vec2 position, Vec2 scale, float rotation);
    void SetCanvasGroup(float alpha) { mGroup->alpha = alpha; }
    void UpdateWiggle(int pixel) { mWiggle = pixel; }
    void AEUpdate(float playtime);

    const std::string& GetLayerName() const { return mDetail->layername; }
    AEPlayer* GetPlayer() const;  // one on the same object, or null
    void onCreate() override;

private:
    CanvasGroup* mGroup = nullptr;
    const AELayerDetail* mDetail = nullptr;
    int mWiggle = 0;  // pixels to each side
    Vec2 mOffsetPosition, mOffsetScale{1, 1};
    float mOffsetRotation = 0;
};

// Plays a keyframe animation: moves the objects below it that bear its layers' names. A layer that
// is itself such a player plays inside it.
//
//     <AEPlayer id="aeLevelUp" settings="LevelUp"><Image id="star"
//     sprite="icon_star_on"/></AEPlayer>
class AEPlayer : public Component {
public:
    bool isLoop = false;

    void AESetting(AESettingsPtr settings);
    // Poses nothing yet, and hides its layers.
    void Initialize();
    void InitializeNoAnchorChange();

    void SetDelayTime(float dtime) { mDelay = isLoop ? 0 : dtime; }
    void SetRunSpeed(float speed) { mSpeed = speed; }
    void SetLoop(float timeS, float timeE);  // from the end of a part back to its start; 0: none
    void SetPause(float timeP) { mPauseTime = timeP; }  // 0: none
    void SetTime(float stime);                          // its delay included

    // From the time where it stands. A broken animation is over in the next frame.
    void Play(std::function<void()> OnComplete = {}, std::function<void()> OnPause = {});
    void Pause();
    void Finish();                     // where it stands
    void Stop();                       // back at its start
    void SetCanvasGroup(float alpha);  // ends it, all of it at this opacity
    bool CheckPlay() const { return mIsPlaying; }

    float GetRunnningTime() const { return mTime; }
    float GetPlayTime() const { return mSettings->playtime; }
    AEParts* GetLayer(const std::string& layername) const;

    void onUpdate(const Tick& tick) override;

private:
    void UpdateEvent(float nowtime);
    void pose(float time);
    template <class Call>
    void eachInner(Call&& call) const;

    AESettingsPtr mSettings = std::make_shared<const AESettings>();
    std::vector<AEParts*> mParts;     // one for each layer
    std::vector<bool> mPlayedEvents;  // in this run
    std::function<void()> mOnComplete, mOnPause;
    float mDelay = 0, mTime = 0, mSpeed = 1;
    float mLoopStart = 0, mLoopEnd = 0, mPauseTime = 0;
    bool mIsPlaying = false;
};

}  // namespace game
