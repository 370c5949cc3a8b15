#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "assets/loading/AssetReader.h"
#include "base/helpers/MultiDictionary.h"
#include "base/SingletonComponent.h"
#include "battle_view/field/EffectName.h"
#include "engine/sprites/ParticleSystem.h"

namespace pugi {
class xml_document;
}

namespace game {

struct EffectParam;

// Plays the particle effects of the battle field. It stands below the field's root, whose camera
// and layer the effects take: <EffectManager/> in a layout.
class EffectManager : public SingletonComponent<EffectManager> {
public:
    static constexpr const char* EFFECT_PATH = "Prefab/Battle/Effect";
    enum PopPosition : int { Head, Body, Foot };
    struct ManagedEffect {
        Ref<Object> ObjSource, ObjEffect;
    };

    // Plays the effect of a row of the list, with an idle system of its name if there is one, and
    // gives that; null, and a line in the log, if it can't. It writes into the request, which must
    // outlive the routine.
    Routine<Ref<ParticleSystem>> Play(EffectParam& param, bool isLoop, float delayTime);
    // The flash of a unique skill, which stays below the unit until its effects are cleared.
    Routine<> PlayUniqueEffect(Ref<Object> unit, Vec3 unitPosition);
    // An effect by its path, which belongs to its parent until its time is up or it is removed.
    void PlayParticle(const EffectParam& param);
    Routine<> playParticle(EffectParam param);

    void StopParticle(const std::string& name);  // throws std::out_of_range if there is none
    void PauseAllParticles();
    void StopChildParticles();
    void DeleteChildParticles();
    void ResetParticles();
    void RemoveList(const std::string& name) { childEffectSystem.Remove(name); }
    ParticleSystem* GetParticle(const std::string& effectName) const;

    void AddManagedEffect(Object& objSource, Object& objEffect);
    void RemoveManagedEffect(const Object& objSource);
    void RemoveManagedEffectAll();

    static Vec3 GetPopUpPosition(PopPosition popPosition);
    Routine<Ref<ParticleSystem>> CreateParticle(EffectParam param, std::string name);
    Routine<> AssetLoadXmlAsync();
    Routine<TextAsset> AssetLoadTxtAsync(std::string txtPath);
    static Routine<TemplatePtr> AssetLoadAsync(std::string effectPath);
    Routine<> CreateUniquEffectObject();

private:
    bool fillFromList(EffectParam& param) const;
    ParticleSystem* idleSystem(const std::string& name);
    Routine<Ref<Object>> instantiate(std::string path, Ref<Object> parent);
    template <class Test>
    void removeManagedIf(Test isMeant);

    TemplatePtr uniqueEffectObject;
    MultiDictionary<std::string, Ref<ParticleSystem>> childEffectSystem;
    std::vector<ManagedEffect> listManagedEffect;
    TextAsset textAsset;
    std::shared_ptr<const pugi::xml_document> mList;  // that text, parsed
    std::map<std::string, TemplatePtr> mTemplates;    // by their paths
};

// One request to play an effect.
struct EffectParam {
    std::string ParticleName;
    int ParticleIndex = 0;  // an EffectName::EFFECT_NAME
    std::string Path;
    Vec3 Position;
    Vec3 Rotation;  // effects point left, as figures do, and half a turn about y mirrors them
    EffectManager::PopPosition Pop = EffectManager::Foot;
    Ref<Object> ObjParent;  // none: the manager
    float DestroyTime = 2;

    EffectParam() = default;
    EffectParam(std::string name, int index, Vec3 position, Vec3 rotation,
                EffectManager::PopPosition popPosition, std::string path, Ref<Object> parent,
                float time)
        : ParticleName(std::move(name)),
          ParticleIndex(index),
          Path(std::move(path)),
          Position(position),
          Rotation(rotation),
          Pop(popPosition),
          ObjParent(std::move(parent)),
          DestroyTime(time) {}
};

struct EffectParams {
    std::vector<EffectParam> Effects;
};

}  // namespace game
