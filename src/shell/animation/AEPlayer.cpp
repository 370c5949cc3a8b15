#include "shell/animation/AEPlayer.h"

#include <cmath>

#include "base/helpers/Random.h"
#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"

namespace game {
namespace {

constexpr float kCut = 1000;  // pixels between two frames that are no movement

// A layer that leaps away is held until it does.
Vec2 betweenPlaces(Vec2 from, Vec2 to, float rate) {
    auto axis = [&](float a, float b) { return std::abs(b - a) >= kCut ? a : lerp(a, b, rate); };
    return {axis(from.x, to.x), axis(from.y, to.y)};
}

template <class V, class Mix>
V sample(const AETrack<V>& track, float time, Mix mix) {
    if (track.frames.empty()) return track.base;
    float frame = std::max(0.f, time * AE_FPS);
    auto at = static_cast<size_t>(frame);
    if (at + 1 >= track.frames.size()) return track.frames.back();
    return mix(track.frames[at], track.frames[at + 1], frame - static_cast<float>(at));
}

template <class T>
T& needed(Object& object) {
    T* found = object.get<T>();
    return found ? *found : object.add<T>();
}

}  // namespace

void AEParts::onCreate() {
    mGroup = &needed<CanvasGroup>(object());
}

AEPlayer* AEParts::GetPlayer() const {
    return object().get<AEPlayer>();
}

void AEParts::Initialize(const AELayerDetail& temp) {
    object().layout.anchorMin = object().layout.anchorMax = {0, 1};
    InitializeNoChangeAnchor(temp);
}

void AEParts::InitializeNoChangeAnchor(const AELayerDetail& temp) {
    mDetail = &temp;
    SetCanvasGroup(0);
    if (AEPlayer* inner = GetPlayer()) {
        inner->Initialize();
        inner->SetDelayTime(temp.starttime);
    }
}

void AEParts::SetOffset(Vec2 position, Vec2 scale, float rotation) {
    mOffsetPosition = position;
    mOffsetScale = scale;
    mOffsetRotation = rotation;
}

void AEParts::AEUpdate(float playtime) {
    const AELayerDetail& d = *mDetail;
    auto mix = [](auto from, auto to, float rate) { return lerp(from, to, rate); };
    Vec2 place = sample(d.position, playtime, betweenPlaces);
    place = {place.x - mOffsetPosition.x, place.y + mOffsetPosition.y};
    if (mWiggle > 0) {
        auto jitter = [&] { return static_cast<float>(randomBelow(2 * mWiggle) - mWiggle); };
        place = place + Vec2{jitter(), jitter()};
    }
    Vec2 scale = sample(d.scale, playtime, mix);
    Layout& layout = object().layout;
    if (Vec2 size = object().size(); d.anchorposition && size.x > 0 && size.y > 0) {
        Vec2 anchor = sample(*d.anchorposition, playtime, mix);
        layout.pivot = {anchor.x / size.x, 1 - anchor.y / size.y};
    }
    layout.position = {place.x, -place.y};
    object().scale = {scale.x / 100 / mOffsetScale.x, scale.y / 100 / mOffsetScale.y, 1};
    object().rotation = {0, 0, -(sample(d.rotation, playtime, mix) + mOffsetRotation)};
    SetCanvasGroup(playtime < d.starttime ? 0 : sample(d.alpha, playtime, mix) / 100);
}

void AEPlayer::AESetting(AESettingsPtr settings) {
    mSettings = std::move(settings);
    if (mSettings->size.x > 0) object().setSize(mSettings->size);
    mParts.clear();
    for (const AELayerDetail& layer : mSettings->layerdetail) {
        Object* found = nullptr;
        for (size_t i = 0; i < object().childCount() && !found; ++i) {
            if (object().child(i).name == layer.layername) found = &object().child(i);
        }
        if (!found) throw LayoutError(text(object().name, " has no layer ", layer.layername));
        mParts.push_back(&needed<AEParts>(*found));
    }
    Initialize();
}

void AEPlayer::Initialize() {
    for (size_t i = 0; i < mParts.size(); ++i) mParts[i]->Initialize(mSettings->layerdetail[i]);
}

void AEPlayer::InitializeNoAnchorChange() {
    for (size_t i = 0; i < mParts.size(); ++i) {
        mParts[i]->InitializeNoChangeAnchor(mSettings->layerdetail[i]);
    }
}

template <class Call>
void AEPlayer::eachInner(Call&& call) const {
    for (AEParts* part : mParts) {
        if (AEPlayer* inner = part->GetPlayer()) call(*inner);
    }
}

void AEPlayer::SetLoop(float timeS, float timeE) {
    mLoopStart = timeS;
    mLoopEnd = timeE;
    eachInner([&](AEPlayer& inner) { inner.SetLoop(timeS, timeE); });
}

void AEPlayer::SetTime(float stime) {
    mTime = stime;
    float time = stime - mDelay;
    if (time < 0) return;
    pose(time);
    eachInner([&](AEPlayer& inner) { inner.SetTime(time); });
}

void AEPlayer::pose(float time) {
    for (AEParts* part : mParts) part->AEUpdate(time);
}

void AEPlayer::Play(std::function<void()> OnComplete, std::function<void()> OnPause) {
    mOnComplete = std::move(OnComplete);
    mOnPause = std::move(OnPause);
    mPlayedEvents.assign(mSettings->layerevent.size(), false);
    eachInner([](AEPlayer& inner) { inner.Play(); });
    mIsPlaying = true;
}

void AEPlayer::Pause() {
    mIsPlaying = false;
    eachInner([](AEPlayer& inner) { inner.Pause(); });
    // Whoever is told may play something else at once.
    if (auto tell = mOnPause) tell();
}

void AEPlayer::Finish() {
    mIsPlaying = false;
    eachInner([](AEPlayer& inner) { inner.Finish(); });
    auto tell = mOnComplete;
    if (tell) tell();
    if (!isLoop || GetPlayTime() <= 0) return;
    SetTime(0);
    Play(std::move(tell));
}

void AEPlayer::Stop() {
    mIsPlaying = false;
    mTime = 0;
    eachInner([](AEPlayer& inner) { inner.Stop(); });
    UpdateEvent(0);
    pose(0);
    if (auto tell = mOnComplete) tell();
}

void AEPlayer::SetCanvasGroup(float alpha) {
    mIsPlaying = false;
    for (AEParts* part : mParts) part->SetCanvasGroup(alpha);
}

AEParts* AEPlayer::GetLayer(const std::string& layername) const {
    for (AEParts* part : mParts) {
        if (part->GetLayerName() == layername) return part;
    }
    return nullptr;
}

void AEPlayer::onUpdate(const Tick& tick) {
    if (!mIsPlaying) return;
    if (GetPlayTime() <= 0) return Finish();
    mTime += static_cast<float>(tick.dt) * mSpeed;
    if (mLoopEnd != 0 && mTime >= mLoopEnd && mLoopStart != 0) {
        mDelay = 0;
        mTime = mLoopStart;
    }
    float time = mTime - mDelay;
    if (time < 0) return;
    UpdateEvent(time);
    pose(time);
    if (mPauseTime != 0 && time > mPauseTime) Pause();
    if (time > GetPlayTime()) Finish();
}

void AEPlayer::UpdateEvent(float nowtime) {
    const auto& events = mSettings->layerevent;
    for (size_t i = 0; i < mPlayedEvents.size(); ++i) {
        if (mPlayedEvents[i] || events[i].starttime > nowtime) continue;
        mPlayedEvents[i] = true;
        AEParts* layer = GetLayer(events[i].layername);
        if (!layer || events[i].eventname != "wiggle") continue;
        if (events[i].eventparams.size() > 1) {
            layer->UpdateWiggle(events[i].eventparams[1]);
        } else {
            logWarning(object().name, ": an event of ", events[i].layername,
                       " lacks its parameters");
        }
    }
}

}  // namespace game
