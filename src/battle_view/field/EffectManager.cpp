/*
 * Plays the live's effects, pooled, owned or unique. Play() looks a request up in the effect list,
 * waits out the delay, and takes an idle system from the pool or builds one. PlayParticle() builds
 * from a path and notes the owner, so that the effect can be removed with him or after a time.
 * PlayUniqueEffect() hangs its own template on a unit. The list and the templates are loaded when
 * first needed and then kept. The manager or a parent may go during a wait, so they are checked
 * again after it.
 */
#include "battle_view/field/EffectManager.h"

#include <stdexcept>

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/field/XmlController.h"
#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "shell/animation/AEPlayer.h"

namespace game {
namespace {

// Turns an effect in the world, whichever way its parent faces. Effects are flat and drawn upright
// already, so a request's turn about x, which would lay them down or over, is left out.
void face(Object& effect, Vec3 rotation) {
    Matrix parent = effect.parent()->toWorld();
    // A negative determinant means a mirrored parent: turned by 180 about y it has x.x = -1 and
    // y.y = 1, which gives -1.
    bool isParentMirrored = parent.x.x * parent.y.y < parent.x.y * parent.y.x;
    // Past a quarter turn a flat picture shows its back: cos 180° is -1, cos 30° is 0.87.
    bool isMirrored = std::cos(rotation.y * kPi / 180) < 0;
    // Read from the y axis, which a mirrored x leaves alone. An axis of (0, 1) gives 0, one of
    // (-1, 0) gives 90.
    float parentTurn = std::atan2(-parent.y.x, parent.y.y) * 180 / kPi;
    // Takes the parent's share out again. If both are mirrored, y stays 0, as the parent does it
    // already. Under a parent turned by 30 a plain effect gets -30, a mirrored one +30, because
    // mirroring reverses the sense of a turn.
    effect.rotation = {0, isMirrored != isParentMirrored ? 180.f : 0.f,
                       rotation.z + (isMirrored ? parentTurn : -parentTurn)};
}

void place(Object& effect, Vec3 position, Vec3 rotation) {
    effect.setWorldPosition(position);
    face(effect, rotation);
}

// Effects are drawn for a dancer of the usual size. With a smaller or larger one they shrink or
// grow about her feet, which are `height` below them.
void fitToDancer(Object& effect, float height) {
    constexpr float kUsualScale = 0.6f;
    // The axis's length, so that the parent's turn or mirroring doesn't count. A scale of 0.6
    // gives 1, one of 0.3 gives 0.5.
    float ratio = length(effect.parent()->toWorld().y.xy()) / kUsualScale;
    effect.scale = Vec3{1, 1, 1} * (1 / kUsualScale);
    // What it holds hangs on the middle of its rectangle, which the pivot moves.
    effect.layout.size = {1, 1};
    // At ratio 1 this is 0.5, the middle. At 0.5 and height 1.5 it is 0.5 + 3 - 1.5 = 2, which
    // lowers the contents by 1.5 of their own units, or 0.75 in the world: half as far above the
    // feet. A ratio of 0 must not be divided by.
    effect.layout.pivot.y = ratio > 0 ? 0.5f + height / ratio - height : 0.5f;
}

// Undoes fitToDancer() on a pooled effect that last played on a dancer.
void fitToField(Object& effect) {
    effect.scale = {1, 1, 1};
    effect.layout.pivot.y = 0.5f;
}

void playAll(Object& effect) {
    for (ParticleSystem* system : effect.findAll<ParticleSystem>(true)) {
        if (!system->isPlaying()) system->play();
    }
}

// The object that was built for a pooled system, which may stand further down in it.
Object& effectOf(const ParticleSystem& system, const std::string& name) {
    // Climbs to the object that CreateParticle() named. If none bears the name, the system's own
    // object has to do.
    Object* effect = &system.object();
    while (effect && effect->name != name) effect = effect->parent();
    return effect ? *effect : system.object();
}

}  // namespace

// `param` is a reference that is filled in and read again after waits, so the caller must keep it
// alive until the routine ends.
Routine<Ref<ParticleSystem>> EffectManager::Play(EffectParam& param, bool isLoop, float delayTime) {
    Ref<EffectManager> self = this;
    // Noted before the first wait: a parent that is destroyed leaves an empty Ref, which would
    // look like a request without one and play on the manager's object.
    bool hasParent = bool(param.ObjParent);
    if (!textAsset) co_await AssetLoadXmlAsync();
    if (!self || !fillFromList(param)) co_return nullptr;
    param.Position = param.Position + GetPopUpPosition(param.Pop);
    // The present frame counts as well: a delay of 0.1 at 0.04 a frame takes three frames.
    for (double left = delayTime; left > 0;) {
        left -= Engine::get().tick().dt;
        co_await frames(1);
    }
    if (!self || (hasParent && !param.ObjParent)) co_return nullptr;
    if (!param.ObjParent) param.ObjParent = &object();

    Ref<ParticleSystem> system = idleSystem(param.ParticleName);
    if (!system) system = co_await CreateParticle(param, param.ParticleName);
    if (!system || !param.ObjParent) co_return nullptr;
    // Whoever it plays for must find it among its children, to take it away.
    Object& effect = effectOf(*system, param.ParticleName);
    if (effect.parent() != param.ObjParent.get()) effect.setParent(*param.ObjParent);
    if (param.ObjParent == &object()) {
        fitToField(effect);
    } else {
        fitToDancer(effect, GetPopUpPosition(param.Pop).y);
    }
    place(effect, param.Position, param.Rotation);
    for (ParticleSystem* each : effect.findAll<ParticleSystem>(true)) each->isLooping = isLoop;
    system->stop();  // one that was paused starts anew
    system->clear();
    system->play();
    co_return system;
}

// All three values must be there, the index as a whole number. Otherwise `param` stays as it was.
bool EffectManager::fillFromList(EffectParam& param) const {
    if (auto row = XmlController::GetElements(param.ParticleIndex, mList)) {
        auto path = row->valueOf("path"), name = row->valueOf("name");
        auto index = parseWhole(row->valueOf("index").value_or(""));
        if (path && name && index) {
            param.Path = *path;
            param.ParticleName = *name;
            param.ParticleIndex = *index;
            return true;
        }
    }
    logError("the effect list has no sound row ", param.ParticleIndex);
    return false;
}

ParticleSystem* EffectManager::idleSystem(const std::string& name) {
    if (!childEffectSystem.ContainsKey(name)) return nullptr;
    auto& systems = childEffectSystem[name];
    // Pooled effects hang on dancers and go with them, so dead entries are swept out before one is
    // chosen.
    std::erase_if(systems, [](const auto& system) { return !system; });
    auto idle = std::ranges::find_if(systems, [](auto& system) { return !system->isPlaying(); });
    return idle == systems.end() ? nullptr : idle->get();
}

Routine<Ref<ParticleSystem>> EffectManager::CreateParticle(EffectParam param, std::string name) {
    Ref<Object> effect = co_await instantiate(param.Path, param.ObjParent);
    if (!effect) co_return nullptr;
    auto* system = effect->find<ParticleSystem>();
    if (!system) {
        logError(param.Path, " has no particles");
        // Without a system it can't be pooled, and nobody would find it again.
        effect->destroy();
        co_return nullptr;
    }
    effect->name = name;
    place(*effect, param.Position, param.Rotation);
    childEffectSystem.Add(name, Ref(system));
    co_return system;
}

// Null if the manager or the parent has gone meanwhile, too.
Routine<Ref<Object>> EffectManager::instantiate(std::string path, Ref<Object> parent) {
    Ref<EffectManager> self = this;
    // An unknown path gets an empty entry here. It stays empty when the load fails, so the next
    // request tries again.
    TemplatePtr layout = mTemplates[path];
    if (!layout) layout = co_await AssetLoadAsync(path);
    if (!layout) logError("there is no effect ", path);
    // The map belongs to the manager, so `self` must be checked before the map is touched again.
    if (!layout || !self || !parent) co_return nullptr;
    mTemplates[path] = layout;
    co_return &layout->instantiate(*parent);
}

Routine<> EffectManager::PlayUniqueEffect(Ref<Object> unit, Vec3 unitPosition) {
    Ref<EffectManager> self = this;
    if (!uniqueEffectObject) co_await CreateUniquEffectObject();
    if (!self || !unit || !uniqueEffectObject) co_return;
    // A new object with each call. It is in neither the pool nor the managed list, so
    // StopParticle() and RemoveManagedEffect() don't reach it.
    Object& effect = uniqueEffectObject->instantiate(*unit);
    fitToDancer(effect, GetPopUpPosition(Head).y);
    place(effect, unitPosition + GetPopUpPosition(Head), {});
    if (auto* animation = effect.find<AEPlayer>()) animation->Play();
    playAll(effect);
}

void EffectManager::PlayParticle(const EffectParam& param) {
    start(life(), playParticle(param));
}

Routine<> EffectManager::playParticle(EffectParam param) {
    // With neither a parent nor a time there would be nothing to end it. At 0 the manager becomes
    // the owner, and it stays until it is removed.
    if (!param.ObjParent && param.DestroyTime < 0) co_return;
    if (!param.ObjParent) param.ObjParent = &object();
    Ref<Object> effect = co_await instantiate(param.Path, param.ObjParent);
    if (!effect) co_return;
    // Counted from the parent, whereas place() takes a position in the world.
    effect->setLocalPosition(param.Position);
    face(*effect, param.Rotation);
    playAll(*effect);
    AddManagedEffect(*param.ObjParent, *effect);
    if (param.DestroyTime <= 0) co_return;
    after(life(), param.DestroyTime, [this, effect] {
        // Goes through the list, so that the entry disappears together with its object.
        removeManagedIf([&](const ManagedEffect& entry) { return entry.ObjEffect == effect; });
    });
}

// --- stopping and clearing ---

void EffectManager::StopParticle(const std::string& name) {
    // Stops just the first live system whose own object bears the name, even if several play. If
    // there is none, it throws.
    for (const auto& system : childEffectSystem[name]) {
        if (system && system->object().name == name) return system->stop();
    }
    throw std::out_of_range("there is no effect named " + name);
}

void EffectManager::PauseAllParticles() {
    // Reaches what hangs under the manager's own object, not the effects that were given another
    // parent.
    for (ParticleSystem* system : object().findAll<ParticleSystem>(true)) {
        if (system->isPlaying()) system->pause();
    }
}

void EffectManager::StopChildParticles() {
    for (ParticleSystem* system : object().findAll<ParticleSystem>(true)) {
        if (!system->isPlaying()) continue;
        system->stop();
        system->clear();
    }
}

void EffectManager::DeleteChildParticles() {
    object().destroyChildren();
    // Empties the whole pool, so systems under other parents are forgotten, too, and the next
    // Play() builds new ones.
    childEffectSystem.Clear();
}

void EffectManager::ResetParticles() {
    DeleteChildParticles();
    // Managed effects may have other parents, where the call before doesn't reach.
    RemoveManagedEffectAll();
}

ParticleSystem* EffectManager::GetParticle(const std::string& effectName) const {
    ParticleSystem* found = nullptr;
    if (childEffectSystem.ContainsKey(effectName)) {
        for (const auto& system : childEffectSystem[effectName]) {
            // A dead entry gives null, so the first live system is found, whether it plays or not.
            if (!found) found = system.get();
        }
    }
    logInfo("the effect ", effectName, found ? " is pooled" : " isn't pooled");
    return found;
}

// --- effects that have an owner ---

void EffectManager::AddManagedEffect(Object& objSource, Object& objEffect) {
    std::erase_if(listManagedEffect, [](const ManagedEffect& entry) { return !entry.ObjEffect; });
    listManagedEffect.push_back({&objSource, &objEffect});
}

template <class Test>
void EffectManager::removeManagedIf(Test isMeant) {
    // Runs from the back, so that erasing doesn't shift the entries still to come.
    for (size_t i = listManagedEffect.size(); i-- > 0;) {
        if (!isMeant(listManagedEffect[i])) continue;
        Ref<Object> effect = listManagedEffect[i].ObjEffect;
        // Erased before the object is destroyed, so that whatever this sets off finds the list in
        // order.
        listManagedEffect.erase(listManagedEffect.begin() + static_cast<ptrdiff_t>(i));
        if (effect) effect->destroy();
    }
}

void EffectManager::RemoveManagedEffect(const Object& objSource) {
    removeManagedIf([&](const ManagedEffect& entry) { return entry.ObjSource == &objSource; });
}

void EffectManager::RemoveManagedEffectAll() {
    removeManagedIf([](const ManagedEffect&) { return true; });
}

// Play() uses this both to lift the effect and as its height above the feet in fitToDancer(), so
// the two agree.
Vec3 EffectManager::GetPopUpPosition(PopPosition popPosition) {
    return {0, popPosition == Head ? 1.5f : popPosition == Body ? 1.f : 0.f};
}

// --- loading ---

Routine<> EffectManager::AssetLoadXmlAsync() {
    // After a failure textAsset is still empty, so the next Play() loads again.
    if (!co_await AssetLoadTxtAsync(AppDefine::getResourceUrl_Xml())) logError("xml is null");
}

Routine<TextAsset> EffectManager::AssetLoadTxtAsync(std::string txtPath) {
    Ref<EffectManager> self = this;
    TextAsset loaded = co_await DataLoader::AssetDataLoadAsync<TextAsset>(std::move(txtPath));
    if (self && loaded) {
        // Set together with mList and without a wait between, since Play() takes a textAsset as
        // the sign that the list is there.
        textAsset = loaded;
        mList = XmlController::LoadFromPath(*loaded);
    }
    co_return loaded;
}

Routine<TemplatePtr> EffectManager::AssetLoadAsync(std::string effectPath) {
    return DataLoader::AssetDataLoadAsync<TemplatePtr>(std::move(effectPath));
}

Routine<> EffectManager::CreateUniquEffectObject() {
    Ref<EffectManager> self = this;
    TemplatePtr loaded = co_await loadBattleTemplate("UniqueParent");
    if (self) uniqueEffectObject = loaded;
}

}  // namespace game
