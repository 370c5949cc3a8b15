/*
 * Plays keyframe animations by sampling the tracks of each layer and writing the values to objects
 * below the player. AEPlayer keeps the clock: onUpdate advances it, fires due events and poses the
 * parts, and AEParts does the sampling. A player on a layer's object has a clock of its own, but
 * is started, paused and finished together with the outer one. AESetting brings the animation and
 * hands its layers to the parts; then come an optional Initialize and Play. Layers stay at opacity
 * 0 until they are first posed.
 */
#include "shell/animation/AEPlayer.h"

#include <cmath>
#include <unordered_map>
#include <utility>

#include "base/helpers/Random.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr float kCut = 1000;           // pixels between two frames that are no movement
constexpr int kWidestWiggle = 10'000;  // pixels

// A layer that leaps away is held until it does.
Vec2 betweenPlaces(Vec2 from, Vec2 to, float rate) {
    // Each axis is judged alone: halfway from (0, 0) to (1000, 10) is (0, 5), since only x leaps.
    auto axis = [&](float a, float b) { return std::abs(b - a) >= kCut ? a : lerp(a, b, rate); };
    return {axis(from.x, to.x), axis(from.y, to.y)};
}

// A time that falls on frame 2.25 mixes frames 2 and 3 at rate 0.25. Times below 0 give the first
// frame, times past the end the last, and a track without frames its base value.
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

// One shared object stands for having no layer, so AEUpdate can tell it by comparing pointers and
// the other methods can read mDetail without a null check.
AEParts::Detail AEParts::none() {
    static const Detail nothing = std::make_shared<const AELayerDetail>();
    return nothing;
}

void AEParts::Setting() {
    SetParts(object(), needed<CanvasGroup>(object()));
    SetCanvasGroup(0);
}

void AEParts::SetParts(Object& tf, CanvasGroup& cg) {
    mMoved = &tf;
    mGroup = &cg;
}

void AEParts::Initialize(Detail temp) {
    anchor();
    InitializeNoChangeAnchor(std::move(temp));
}

void AEParts::InitializeNoChangeAnchor(Detail temp) {
    // Set although the anchors stay as they are, for otherwise AEUpdate would move them to the
    // corner.
    mIsAnchored = true;
    take(std::move(temp));
    if (AEPlayer* inner = GetPlayer()) inner->Initialize();
}

void AEParts::take(Detail detail) {
    mDetail = std::move(detail);
    SetCanvasGroup(0);
    if (mMoved && mDetail->size.x > 0) mMoved->setSize(mDetail->size);
    // The layer's start becomes the delay of the player inside, so that one begins when its layer
    // appears.
    if (AEPlayer* inner = GetPlayer()) inner->SetDelayTime(mDetail->starttime);
}

void AEParts::anchor() {
    mIsAnchored = true;
    if (!mMoved) return;
    // Taken before the anchors change and set again afterwards, so that moving them doesn't alter
    // the size.
    Vec2 size = mMoved->size();
    mMoved->layout.anchorMin = mMoved->layout.anchorMax = {0, 1};
    mMoved->setSize(size);
}

AEPlayer* AEParts::GetPlayer() const {
    return object().get<AEPlayer>();
}

void AEParts::SetLoop(float timeS, float timeE) {
    if (AEPlayer* inner = GetPlayer()) inner->SetLoop(timeS, timeE);
}

void AEParts::Play() {
    if (AEPlayer* inner = GetPlayer()) inner->Play();
}

void AEParts::SetCanvasGroup(float alpha) {
    if (mGroup) mGroup->alpha = alpha;
}

void AEParts::SetOffset(Vec2 position, Vec2 scale, float rotation) {
    mOffsetPosition = position;
    mOffsetScale = scale;
    mOffsetRotation = rotation;
}

void AEParts::AEUpdate(float playtime) {
    if (!mMoved || mDetail == none()) return;
    if (!mIsAnchored) anchor();
    const AELayerDetail& d = *mDetail;
    auto mix = [](auto from, auto to, float rate) { return lerp(from, to, rate); };
    Vec2 place = sample(d.position, playtime, betweenPlaces);
    // y still runs downwards here and is negated below, so adding the offset takes it away in the
    // end: 50 with an offset of 10 lands at -60.
    place = {place.x - mOffsetPosition.x, place.y + mOffsetPosition.y};
    if (mWiggle > 0) {
        auto jitter = [&] { return static_cast<float>(randomBelow(2 * mWiggle) - mWiggle); };
        place = place + Vec2{jitter(), jitter()};
    }
    Vec2 scale = sample(d.scale, playtime, mix);
    Layout& layout = mMoved->layout;
    // The pivot is a share of the size, counted from the bottom: in 200 by 100, an anchor at (50,
    // 25) gives (0.25, 0.75). An empty size would divide by zero.
    if (Vec2 size = mMoved->size(); d.anchorposition && size.x > 0 && size.y > 0) {
        Vec2 anchor = sample(*d.anchorposition, playtime, mix);
        layout.pivot = {anchor.x / size.x, 1 - anchor.y / size.y};
    }
    layout.position = {place.x, -place.y};
    // Scales are percentages: 150 with an offset scale of 2 gives 0.75. The offset scale must not
    // be 0.
    mMoved->scale = {scale.x / 100 / mOffsetScale.x, scale.y / 100 / mOffsetScale.y, 1};
    mMoved->rotation = {0, 0, -(sample(d.rotation, playtime, mix) + mOffsetRotation)};
    SetCanvasGroup(playtime < d.starttime ? 0 : sample(d.alpha, playtime, mix) / 100);
}

template <class Call>
void AEPlayer::eachPart(Call&& call) const {
    // By number, for whom a player inside tells of its end may give this one other parts.
    for (size_t i = 0; i < mParts.size(); ++i) {
        if (AEParts* part = mParts[i].get()) call(*part);
    }
}

template <class Call>
void AEPlayer::eachInner(Call&& call) const {
    eachPart([&](AEParts& part) {
        if (AEPlayer* inner = part.GetPlayer()) call(*inner);
    });
}

void AEPlayer::AESetting(AESettingsPtr settings) {
    // Null becomes empty settings, so mSettings can be read everywhere without a check.
    mSettings = settings ? std::move(settings) : std::make_shared<const AESettings>();
    mPlayedEvents.assign(mSettings->layerevent.size(), false);
    if (mSettings->size.x > 0) object().setSize(mSettings->size);
    // Parts of the former animation may be left out of the new one; without a layer they are
    // hidden and no longer posed.
    eachPart([](AEParts& part) { part.take(AEParts::none()); });
    if (!mHasGivenParts) findParts();
    giveLayers(&AEParts::take);
}

void AEPlayer::findParts() {
    // Gives back the opacities taken by a broken animation before children are hidden anew. The
    // exchange empties the list, so nothing is restored twice.
    for (const auto& [group, alpha] : std::exchange(mHidden, {})) {
        if (group) group->alpha = alpha;
    }
    std::unordered_map<std::string_view, Object*> children;
    for (size_t i = 0; i < object().childCount(); ++i) {
        Object& child = object().child(i);
        children.try_emplace(child.name, &child);
        // A broken animation doesn't say which of them are layers.
        if (GetPlayTime() > 0) continue;
        auto& group = needed<CanvasGroup>(child);
        mHidden.emplace_back(&group, std::exchange(group.alpha, 0));
    }
    mParts.clear();
    for (const AELayerDetail& layer : mSettings->layerdetail) {
        auto found = children.find(layer.layername);
        bool isThere = found != children.end();
        if (!isThere) logWarning(object().name, " has no layer ", layer.layername);
        // A null keeps the place of a layer without an object, as giveLayers pairs parts and
        // layers by index.
        mParts.push_back(isThere ? &needed<AEParts>(*found->second) : nullptr);
    }
}

void AEPlayer::PartsSetting(const std::vector<AEParts*>& parts) {
    mParts.assign(parts.begin(), parts.end());
    // From now on AESetting keeps these parts instead of searching by name.
    mHasGivenParts = true;
}

void AEPlayer::UpdatePartsSetting(AEParts& p) {
    for (Ref<AEParts>& part : mParts) {
        if (part && part->object().name == p.object().name) part = &p;
    }
    // Each part in turn goes to the front, which reverses them: A, B, C end up as C, B, A.
    eachPart([](AEParts& part) { part.object().setSiblingIndex(0); });
}

void AEPlayer::Initialize() {
    giveLayers(&AEParts::Initialize);
}

void AEPlayer::InitializeNoAnchorChange() {
    giveLayers(&AEParts::InitializeNoChangeAnchor);
}

void AEPlayer::giveLayers(void (AEParts::*give)(AEParts::Detail)) {
    if (mParts.size() != mSettings->layerdetail.size()) return;
    for (size_t i = 0; i < mParts.size(); ++i) {
        // The pointer leads to one layer but shares ownership of the whole settings, so a part's
        // layer stays valid even after the player takes others.
        if (mParts[i]) (*mParts[i].*give)({mSettings, &mSettings->layerdetail[i]});
    }
}

void AEPlayer::SetLoop(float timeS, float timeE) {
    mLoopStart = timeS;
    mLoopEnd = timeE;
    eachPart([&](AEParts& part) { part.SetLoop(timeS, timeE); });
}

void AEPlayer::SetTime(float stime) {
    mTime = stime;
    // An inner player gets the time left after this delay and takes off its own: 3 with a delay of
    // 1 passes on 2.
    float time = stime - mDelay;
    if (time < 0) return;
    pose(time);
    eachInner([&](AEPlayer& inner) { inner.SetTime(time); });
}

void AEPlayer::ResetTime() {
    mTime = 0;
    eachInner([](AEPlayer& inner) { inner.ResetTime(); });
}

void AEPlayer::pose(float time) {
    eachPart([&](AEParts& part) { part.AEUpdate(time); });
}

void AEPlayer::Play(std::function<void()> OnComplete, std::function<void()> OnPause) {
    mOnComplete = std::move(OnComplete);
    mOnPause = std::move(OnPause);
    mPlayedEvents.assign(mSettings->layerevent.size(), false);
    eachPart([](AEParts& part) { part.Play(); });
    mIsPlaying = true;
}

void AEPlayer::LoopPlay() {
    isLoop = true;
    // Called without arguments, Play also drops the callbacks given earlier.
    Play();
}

void AEPlayer::OnLoopPlay() {
    SetTime(0);
    Play();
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
    // Copied because the callback may call Play, which replaces mOnComplete, and because the
    // restart below needs it again.
    auto tell = mOnComplete;
    if (tell) tell();
    // Read after the callback, which can therefore end the loop by clearing isLoop. Without a play
    // time, a loop would finish anew in every frame.
    if (!isLoop || GetPlayTime() <= 0) return;
    SetTime(0);
    Play(std::move(tell));
}

void AEPlayer::Stop() {
    mIsPlaying = false;
    ResetTime();
    eachInner([](AEPlayer& inner) { inner.Stop(); });
    UpdateEvent(0);
    pose(0);
    if (auto tell = mOnComplete) tell();
}

void AEPlayer::SetCanvasGroup(float alpha) {
    // Stops the clock without telling anyone; otherwise the next frame would pose over this
    // opacity.
    mIsPlaying = false;
    eachPart([&](AEParts& part) { part.SetCanvasGroup(alpha); });
}

AEParts* AEPlayer::GetLayer(const std::string& layername) const {
    for (const Ref<AEParts>& part : mParts) {
        if (part && part->GetLayerName() == layername) return part.get();
    }
    return nullptr;
}

void AEPlayer::onUpdate(const Tick& tick) {
    if (!mIsPlaying) return;
    if (GetPlayTime() <= 0) return Finish();
    mTime += static_cast<float>(tick.dt) * mSpeed;
    if (mLoopEnd != 0 && mTime >= mLoopEnd && mLoopStart != 0) {
        // After the first jump, clock and animation time agree. With a delay of 1 and a loop from
        // 2 to 5, the first round poses up to 4 and later ones up to 5.
        mDelay = 0;
        mTime = mLoopStart;
    }
    float time = mTime - mDelay;
    if (time < 0) return;
    // Before posing, so that a wiggle due now already moves this frame.
    UpdateEvent(time);
    pose(time);
    // The time stays beyond mPauseTime, so playing on needs another SetPause first, or the next
    // frame pauses again.
    if (mPauseTime != 0 && time > mPauseTime) Pause();
    if (time > GetPlayTime()) Finish();
}

void AEPlayer::UpdateEvent(float nowtime) {
    const auto& events = mSettings->layerevent;
    for (size_t i = 0; i < mPlayedEvents.size(); ++i) {
        if (mPlayedEvents[i] || events[i].starttime > nowtime) continue;
        // Marked before the layer is looked up, so an event without a usable layer isn't tried
        // again in this run.
        mPlayedEvents[i] = true;
        AEParts* layer = GetLayer(events[i].layername);
        if (!layer || events[i].eventname != "wiggle") continue;
        // The second parameter is the reach in pixels, cut to 10,000 at most. With 0 or less the
        // trembling ends, as AEUpdate asks for more than 0.
        if (events[i].eventparams.size() > 1) {
            layer->UpdateWiggle(events[i].eventparams[0],
                                std::min(events[i].eventparams[1], kWidestWiggle));
        } else {
            logWarning(object().name, ": an event of ", events[i].layername,
                       " lacks its parameters");
        }
    }
}

}  // namespace game
