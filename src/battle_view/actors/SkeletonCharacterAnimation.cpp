/*
 * Plays motions on a figure together with their sounds and effects, and tells how far they have
 * got. Initialize supplies the figure and must come before Init, which listens to its events. Play
 * starts or queues motions, and when the last of them ends, onComplete brings the character back
 * to the motion of her state or to idle. mIsThrough links the two: Play clears it when a motion
 * starts, onComplete sets it, and IsComplete reads it.
 */
#include "battle_view/actors/SkeletonCharacterAnimation.h"

#include <map>
#include <utility>

#include "battle/OnField.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/field/EffectManager.h"
#include "engine/anim/Tween.h"
#include "engine/core/Log.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

// The key of BlowKiss in effectDic, so the two have to change together.
constexpr int kKissKey = 6;
constexpr float kKissDelay = 0.7f, kQueueDelay = 1;

constexpr std::pair<std::string_view, SOUND_SE_NUM> kMotionSounds[] = {
    {"12_0000_0020", SOUND_SE_NUM::VESSAMORMOTION1},
    {"12_0000_0030", SOUND_SE_NUM::VESSAMORMOTION2},
    {"12_0000_0040", SOUND_SE_NUM::VESSAMORMOTION3},
    {"12_0000_0050", SOUND_SE_NUM::VESSAMORMOTION4},
    {"12_0000_0060", SOUND_SE_NUM::VESSAMORMOTION5},
    {"12_0000_0070", SOUND_SE_NUM::VESSAMORMOTION6},
    {"12_0000_0080", SOUND_SE_NUM::VESSAMORMOTION7},
};

// The effects of motions, by their keys.
const std::map<int, std::pair<EffectName::EFFECT_NAME, EffectManager::PopPosition>> effectDic{
    {4, {EffectName::SingSong, EffectManager::Head}},
    {5, {EffectName::Dance, EffectManager::Body}},
    {6, {EffectName::BlowKiss, EffectManager::Head}},
    {9, {EffectName::DebuffLoop, EffectManager::Head}},
    {13, {EffectName::Win, EffectManager::Body}},
    {14, {EffectName::Lose, EffectManager::Head}},
};

// Keeps the request for as long as the manager works with it.
Routine<> request(EffectManager& manager, EffectParam param, bool isLoop, float delay) {
    co_await manager.Play(param, isLoop, delay);
}

}  // namespace

void SkeletonCharacterAnimation::Initialize(SkeletonOwner* unit, Figure& skeletonComponent) {
    characterUnit = unit;
    InitializeSetting(skeletonComponent);
}

void SkeletonCharacterAnimation::Init() {
    // Without this, a second call would make each event arrive twice.
    mListening.clear();
    SkeletonComponent->completed.on(mListening, [this](auto& entry) { onComplete(entry); });
    SkeletonComponent->event.on(mListening, [](auto&, auto&) {
        BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLE_UNIQUE_MOTION_PAUSE);
    });
}

void SkeletonCharacterAnimation::onComplete(const Figure::Entry& entry) {
    // A loop goes on by itself, and with another motion queued the sequence isn't over yet.
    if (entry.loops || entry.hasNext) return;
    mIsThrough = true;
    if (!characterUnit) return;   // a figure on its own keeps its last pose
    ChangeAnimationTimeScale(1);  // however she has hurried
    if (characterUnit->GetMyState() != SkillConfigration::StateType::None) {
        characterUnit->ChangeFacialState(characterUnit->GetMyState());
    } else {
        ClearState();
        SetFirstAnimation();
    }
    // The follow-up motion went through Play, which sets this to false when it starts. Whoever
    // waits for the finished motion would then be looking at an idle loop that has no end, so the
    // flag is set again.
    mIsThrough = true;
}

// --- playing ---

// A skeleton that is missing was logged when it was loaded.
bool SkeletonCharacterAnimation::canPlay(const std::string& animName) const {
    if (CheckFindAnimation(animName)) return true;
    if (SkeletonComponent->data()) logWarning("the skeleton has no motion \"", animName, "\"");
    return false;
}

void SkeletonCharacterAnimation::Play(int track, const std::string& animName, bool isLoop,
                                      Object* parent, Vec3 pos, Vec3 rot) {
    // Effects belong to the Quest screen, while the sound below plays on any. Both come before the
    // motion is checked, so they also go off for one that the skeleton lacks.
    if (ScreenManager::Instance().CheckIsCurrentScreen(ScreenName::Quest)) {
        int key = ANIMATIONNAME_LIST::GetAnimKey(animName);
        playEffect(key, isLoop, key == kKissKey ? kKissDelay : 0, parent, pos, rot);
    }
    MotionPlaySE(animName);
    // A motion that can't start counts as over at once, so that nobody waits for it.
    mIsThrough = track < 0 || !canPlay(animName);
    if (!mIsThrough) SkeletonComponent->play(track, animName, isLoop);
}

void SkeletonCharacterAnimation::Play(int track, const std::vector<std::string>& animNames,
                                      const std::vector<bool>& isLoops, Object* parent, Vec3 pos,
                                      Vec3 rot) {
    // The list of loops may be shorter than that of names; the motions beyond it play once.
    auto loops = [&](size_t i) { return i < isLoops.size() && isLoops[i]; };
    mIsThrough = true;
    if (animNames.empty() || track < 0) return;
    if (ScreenManager::Instance().GetCurrentScreenId() == ScreenName::Quest)
        playEffect(ANIMATIONNAME_LIST::GetAnimKey(animNames[0]), loops(0), 0, parent, pos, rot);
    for (size_t i = 0; i < animNames.size(); ++i) {
        if (!canPlay(animNames[i])) continue;
        // Here the flag also says that nothing has been started yet. If the first of three names
        // is missing, the second plays at once and clears it, and the third is queued. If none can
        // be played it stays true, and the list counts as over.
        if (std::exchange(mIsThrough, false)) {
            SkeletonComponent->play(track, animNames[i], loops(i));
        } else {
            SkeletonComponent->queue(track, animNames[i], loops(i), kQueueDelay);
        }
    }
}

void SkeletonCharacterAnimation::playEffect(int key, bool isLoop, float delay, Object* parent,
                                            Vec3 pos, Vec3 rot) {
    auto found = effectDic.find(key);
    auto* manager = found == effectDic.end() ? nullptr : onField<EffectManager>();
    if (!manager) return;
    auto [effect, pop] = found->second;
    // Any turn about y becomes the same fixed one: {0, 90, 0} gives {-180, -180, 0}.
    if (rot.y != 0) rot = {-180, -180, 0};
    start(mEffects, request(*manager, {"", effect, pos, rot, pop, "", parent, 2}, isLoop, delay));
}

void SkeletonCharacterAnimation::MotionPlaySE(std::string_view animName) {
    for (auto [name, sound] : kMotionSounds) {
        if (name == animName) BattleSound::PlayOneShotSE(sound);
    }
}

void SkeletonCharacterAnimation::SetFirstAnimation() {
    Play(0, ANIMATIONNAME_LIST::kIdle, true);
}

void SkeletonCharacterAnimation::Stop(int, float delay) {
    SkeletonComponent->fadeOut(0, delay);
}

void SkeletonCharacterAnimation::ClearTracks(int track) {
    if (track == -1) return ClearState();
    SkeletonComponent->clearTrack(track);
}

void SkeletonCharacterAnimation::ClearState() {
    SkeletonComponent->clearTracks();
}

void SkeletonCharacterAnimation::ChangeFlip(bool isXFlip, bool isYFlip) {
    SkeletonComponent->startsFlippedX = isXFlip;
    SkeletonComponent->startsFlippedY = isYFlip;
}

// --- speed ---

bool SkeletonCharacterAnimation::ChangeAnimationTimeScale(float speed) {
    // The result tells whether the speed has changed: going from 1 to 2 gives true, from 2 to 2
    // false.
    return std::exchange(SkeletonComponent->timeScale, speed) != speed;
}

void SkeletonCharacterAnimation::AnimationSpeedAdjustmentEachTruck(float speed, int track) {
    if (auto* entry = entryOf(track)) entry->timeScale = speed;
}

void SkeletonCharacterAnimation::AnimationSpeedAdjustmentEachTruck(float speed, int track,
                                                                   float delay) {
    auto* entry = entryOf(track);
    if (!entry) return;
    // The track is looked up at each step, because another motion may have taken the entry's place
    // in the meantime. The id tells them apart, and the newcomer keeps its own speed.
    play(mSpeeding,
         tween<float>(entry->timeScale, speed, delay, [this, track, id = entry->id](float now) {
             if (auto* playing = entryOf(track); playing && playing->id == id)
                 playing->timeScale = now;
         }));
}

// --- where it stands ---

Figure::Entry* SkeletonCharacterAnimation::entryOf(int track) const {
    return track < 0 ? nullptr : SkeletonComponent->current(track);
}

float SkeletonCharacterAnimation::GetAnimProgress(int index) const {
    auto* entry = entryOf(index);
    if (!entry) return -1;
    // 1.5 seconds into a motion of 2 gives 0.75. The -1 above sets an empty track apart from a
    // motion at its start.
    return entry->isComplete() ? 1 : static_cast<float>(entry->time / entry->length);
}

float SkeletonCharacterAnimation::GetCurrentAnimTime(int index) const {
    // A completed motion gives its full length, since its progress is then 1.
    // GetAnimationCurrentTime returns the entry's own time instead, and 0 rather than -1 for an
    // empty track.
    return entryOf(index) ? GetAnimProgress(index) * GetCurrentAnimationFinishTime(index) : -1;
}

float SkeletonCharacterAnimation::GetCurrentAnimationFinishTime(int index) const {
    auto* entry = entryOf(index);
    return entry ? static_cast<float>(entry->length) : 0;
}

float SkeletonCharacterAnimation::GetAnimationCurrentTime(int index) const {
    auto* entry = entryOf(index);
    return entry ? static_cast<float>(entry->time) : 0;
}

bool SkeletonCharacterAnimation::GetFinishAnimation(int track) const {
    // A motion of 2 seconds counts as finished from 1.9 on. An empty track does too, through
    // IsComplete, although its progress is -1.
    return IsComplete(track) || GetAnimProgress(track) >= 0.95f;
}

bool SkeletonCharacterAnimation::IsComplete(int track) const {
    auto* entry = entryOf(track);
    // The flag is shared by all tracks. After a motion has ended, this is true for each of them
    // until Play starts another, even while the idle loop runs.
    return !entry || mIsThrough || entry->isComplete();
}

std::string SkeletonCharacterAnimation::GetAnimName(int index) const {
    auto* entry = entryOf(index);
    return entry ? std::string(entry->name()) : "";
}

bool SkeletonCharacterAnimation::IsCompareStateAnim(int index, std::string_view animName) const {
    auto* entry = entryOf(index);
    return entry && entry->name() == animName;
}

bool SkeletonCharacterAnimation::CheckFindAnimation(std::string_view animName) const {
    return SkeletonComponent->data() && SkeletonComponent->data()->motionNamed(animName);
}

int SkeletonCharacterAnimation::GetRegisteredCount() const {
    return static_cast<int>(SkeletonComponent->trackCount());
}

}  // namespace game
