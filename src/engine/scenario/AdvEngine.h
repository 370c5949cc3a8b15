#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/Audio.h"
#include "engine/scenario/AdvCommand.h"
#include "engine/scenario/AdvPage.h"
#include "engine/scenario/AdvStage.h"

namespace engine {

class LayoutLoader;

// Makes the engine and its parts known to the layouts.
void registerScenarioWidgets(LayoutLoader& layouts);

// Plays scenarios, one at a time. It boots when its object first becomes active.
class AdvEngine : public Component {
public:
    AdvConfig* config;
    AdvStage* stage;
    AdvPage* page;
    AdvSelection* selection;
    AssetFileManager files;
    AdvCommandFactory customCommands;
    Signal<> onEndScenario;

    // Without this it is silent. Voices go into a channel of the game's.
    void useSound(Audio& audio, SoundChannel& voices);

    void declareParameter(const std::string& name) { mParameters[name]; }
    // False before it has booted, and for a name that wasn't declared.
    bool trySetParameter(const std::string& name, const std::string& value);
    std::string withParameters(std::string_view words) const;

    // Nothing of an earlier scenario is left, and the next counts as not ended.
    void reset();
    void jumpScenario(const std::string& label);
    void endScenario();  // at once; nothing if it has ended
    bool isLoading() const { return mIsLoading; }
    bool isEndScenario() const { return mHasEnded; }

    void onEnable() override;
    void onLateUpdate(const Tick& tick) override;

private:
    struct Sounds {
        Sounds(Audio& audio, SoundChannel& voices) : music(audio), effects(audio), voices(voices) {}
        SoundChannel music, effects, &voices;
    };

    Routine<> run(std::string label);
    Routine<Scenario> read(std::string label);
    std::vector<AdvCommandPtr> customCommandsOf(const Scenario& scenario);
    Routine<> playRows(const Scenario& scenario);
    std::vector<AssetFilePtr> fetchFrom(const Scenario& scenario, size_t row);
    Routine<> say(const ScenarioRow& row, const ScenarioCast& cast);
    Routine<size_t> choose(const Scenario& scenario, size_t first);
    double stageRow(const ScenarioRow& row, const SpritePtr& picture);
    void soundRow(const ScenarioRow& row, AssetFilePtr file);
    void putAway();

    TouchArea* tapArea;
    CanvasGroup* textWindow;
    WIDGETS(config, stage, page, selection, tapArea, textWindow)
    std::map<std::string, std::string, std::less<>> mParameters;
    std::optional<Sounds> mSounds;
    bool mHasBooted = false, mIsLoading = false, mHasEnded = true;
    Bag mRun, mMusic, mVoice;
};

}  // namespace engine
