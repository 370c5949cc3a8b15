/*
 * Plays a scenario row by row: jumpScenario starts run, which reads and checks the text, has
 * playRows carry out the rows, and calls endScenario whether that worked or threw. Changes to the
 * stage go through stageRow and sounds through soundRow, while pages and choices hold the routine
 * until they are answered. Routines live in bags, mRun for the story and mMusic and mVoice for a
 * sound still on its way, so clearing a bag drops what was waiting in it. putAway clears all three
 * before it empties the stage and the page.
 */
#include "engine/scenario/AdvEngine.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/layout/LayoutLoader.h"

namespace engine {
namespace {

constexpr double kFade = 0.5;  // seconds, unless the row says otherwise
// Whose files are fetched beforehand. A scene of the usual length has all its pictures while its
// background fades in: one that arrives later makes the letters stumble.
constexpr size_t kRowsAhead = 40;

// A sound never holds the story back: it comes when it is here.
Routine<> playWhenLoaded(SoundChannel& channel, AssetFilePtr file, SoundOptions options = {}) {
    // The file is taken by value, so this routine keeps it loading after the list of rows ahead
    // has let go of it.
    co_await until([&] { return file->isLoaded(); });
    channel.play(file->sound, options);
}

}  // namespace

void registerScenarioWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<AdvEngine>("AdvEngine")
        .attribute("parameter", &AdvEngine::declareParameter);
    layouts.registerWidget<AdvConfig>("AdvConfig");
    layouts.registerWidget<AdvBackdrop>("AdvBackdrop");
    layouts.registerWidget<AdvStage>("AdvStage")
        .attribute("actor", &AdvStage::actor)
        .attribute("spacing", &AdvStage::spacing);
    layouts.registerWidget<AdvPage>("AdvPage");
    layouts.registerWidget<AdvSelection>("AdvSelection");
}

void AdvEngine::onEnable() {
    // The object may be enabled again; a second pass would connect the tap twice, and one touch
    // would complete a page and turn it.
    if (std::exchange(mHasBooted, true)) return;
    page->config = config;
    tapArea->tapped.on(life(), [this](const Touch&) { page->inputSendMessage(); });
    for (auto* manager : object().findAll<AdvCustomCommandManager>())
        manager->OnBootInit(customCommands);
}

void AdvEngine::useSound(Audio& audio, SoundChannel& voices) {
    // The voices' channel is kept by reference, so it must outlive its use here.
    mSounds.emplace(audio, voices);
}

bool AdvEngine::trySetParameter(const std::string& name, const std::string& value) {
    if (!mHasBooted || !mParameters.contains(name)) return false;
    mParameters[name] = value;
    return true;
}

// Each closing brace is paired with the nearest opening one before it. With name set to Ann, "Hi
// {name}!" gives "Hi ", then "Ann", and the "!" is added at the end. Inserted values aren't
// searched again, so braces in them stay as they are.
std::string AdvEngine::withParameters(std::string_view words) const {
    std::string result;
    for (size_t close; (close = words.find('}')) != words.npos; words.remove_prefix(close + 1)) {
        size_t open = words.rfind('{', close);
        auto found = open == words.npos
                         ? mParameters.end()
                         : mParameters.find(words.substr(open + 1, close - open - 1));
        if (found == mParameters.end()) {
            // An undeclared name, or a brace without a partner, stays in the text as written.
            result += words.substr(0, close + 1);
        } else {
            result.append(words.substr(0, open)).append(found->second);
        }
    }
    return result.append(words);
}

void AdvEngine::reset() {
    putAway();
    mHasEnded = false;
}

void AdvEngine::jumpScenario(const std::string& label) {
    reset();
    start(mRun, run(label));
}

void AdvEngine::endScenario() {
    // The flag is set before the signal, so a listener that calls this again does nothing, and one
    // that jumps to another scenario isn't undone afterwards.
    if (std::exchange(mHasEnded, true)) return;
    putAway();
    onEndScenario.raise();
}

void AdvEngine::putAway() {
    for (Bag* bag : {&mRun, &mMusic, &mVoice}) bag->clear();
    // A scenario stopped while its files load doesn't reach the line in read that resets this.
    mIsLoading = false;
    stage->clear();
    page->clear();
    selection->clear();
    textWindow->alpha = 0;
    if (mSounds) mSounds->music.stop(kFade);
    for (auto* manager : object().findAll<AdvCustomCommandManager>()) manager->OnClear();
}

// The characters' pictures end behind the window, so it is there whenever they are.
void AdvEngine::onLateUpdate(const Tick& tick) {
    // The window is fully there after an eighth of a second and gone after a third.
    constexpr float kComing = 8, kGoing = -3;  // a second
    float pace = !page->isEmpty() || stage->showsActors() ? kComing : kGoing;
    textWindow->alpha =
        std::clamp(textWindow->alpha + pace * static_cast<float>(tick.unscaled), 0.0f, 1.0f);
}

Routine<> AdvEngine::run(std::string label) {
    try {
        // The scenario lives in this routine's frame; playRows and the routines below it only
        // refer to it, so it has to stay here until they are done.
        Scenario scenario = co_await read(label);
        co_await playRows(scenario);
    } catch (const std::exception& error) {
        logError("scenario \"", label, "\" can't be played: ", error.what());
    }
    endScenario();
}

Routine<Scenario> AdvEngine::read(std::string label) {
    if (label.empty()) throw std::runtime_error("it has no label");
    mIsLoading = true;
    // Both are asked for before the wait, so they load side by side.
    AssetFilePtr cast = files.load(Scenario::fileOf(Scenario::kCast));
    AssetFilePtr own = files.load(Scenario::fileOf(label));
    co_await until([&] { return cast->isLoaded() && own->isLoaded(); });
    mIsLoading = false;
    // A file that couldn't be had counts as loaded but has no text. The scenario's own is looked
    // at first, so it is the one named when both are missing.
    for (const AssetFilePtr& file : {own, cast}) {
        if (!file->text) throw std::runtime_error("there is no " + file->loadPath);
    }
    co_return Scenario(*own->text, ScenarioCast(*cast->text));
}

// By row; null for the engine's own.
std::vector<AdvCommandPtr> AdvEngine::customCommandsOf(const Scenario& scenario) {
    // All are built before the first row is played, so an unknown command ends the scenario at its
    // start and not halfway through.
    std::vector<AdvCommandPtr> commands;
    for (const ScenarioRow& row : scenario.rows()) {
        AdvCommandPtr& command = commands.emplace_back();
        if (Scenario::isOwnCommand(row.command)) continue;
        customCommands.raise(row.command, row, command);
        if (!command) throw ScenarioError(row.line, "there is no command " + row.command);
    }
    return commands;
}

Routine<> AdvEngine::playRows(const Scenario& scenario) {
    const std::vector<ScenarioRow>& rows = scenario.rows();
    std::vector<AdvCommandPtr> custom = customCommandsOf(scenario);
    std::vector<AssetFilePtr> ahead;
    // Pages and choices set this back to 0. A label followed by a jump to it would otherwise run
    // for ever without giving way to a frame; with 5 rows, the sixth in a run without a page or
    // choice throws.
    size_t sincePage = 0;  // more rows than there are: it has gone round
    for (size_t at = 0, next; at < rows.size() && rows[at].command != "End"; at = next) {
        const ScenarioRow& row = rows[at];
        if (++sincePage > rows.size()) throw ScenarioError(row.line, "it jumps in a circle");
        next = at + 1;
        // The old list is let go only after the new one is made, so files in both are found again
        // and not loaded twice.
        ahead = fetchFrom(scenario, at);
        AssetFilePtr file = ahead.front();
        bool isSound = file && file->info.type == AssetFileType::Sound;
        // Pictures are waited for here, since stageRow needs them at once; sounds wait in their
        // own routines.
        if (file && !isSound) co_await until([&] { return file->isLoaded(); });

        if (custom[at]) {
            custom[at]->DoCommand(*this);
        } else if (isSound || row.command == "StopBgm") {
            soundRow(row, file);
        } else if (row.command == "Jump") {
            next = scenario.rowOf(row.cell(0));
        } else if (row.command == "Choice") {
            next = co_await choose(scenario, at);
            sincePage = 0;
        } else if (double time = stageRow(row, file ? file->picture : nullptr); time > 0) {
            // Only what stageRow gives a time for holds the story; shaking, entering and leaving
            // go on under the next rows.
            co_await seconds(time);
        } else if (row.command == "Text") {
            co_await say(row, scenario.cast());
            // Before a choice the page stays, so that the question can be read with its answers;
            // choose clears it.
            if (next == rows.size() || rows[next].command != "Choice") page->clear();
            sincePage = 0;
        }
    }
}

// The file of this row and of those that follow; null where one has none.
std::vector<AssetFilePtr> AdvEngine::fetchFrom(const Scenario& scenario, size_t row) {
    std::vector<AssetFilePtr> ahead;
    for (size_t end = std::min(row + kRowsAhead, scenario.rows().size()); row < end; ++row) {
        // Rows are taken in written order, without following jumps. The first entry belongs to the
        // current row, and playRows relies on that.
        AssetFileInfo info = scenario.fileOf(scenario.rows()[row]);
        ahead.push_back(info.fileName.empty() ? nullptr : files.load(info));
    }
    return ahead;
}

Routine<> AdvEngine::say(const ScenarioRow& row, const ScenarioCast& cast) {
    const std::string& who = row.cell(0);
    const ScenarioCast::Member* member = cast.find(who);
    // A speaker who isn't on the stage dims everybody there; a page without a speaker dims nobody.
    stage->highlight(who);
    co_await page->show(member ? member->name : withParameters(who), withParameters(row.cell(2)));
    stage->clearMarks();
    mVoice.clear();  // one that is late would speak into the next page
}

// Gives the row at which it goes on.
Routine<size_t> AdvEngine::choose(const Scenario& scenario, size_t first) {
    const std::vector<ScenarioRow>& rows = scenario.rows();
    std::vector<std::string> texts;
    for (size_t i = first; i < rows.size() && rows[i].command == "Choice"; ++i)
        texts.push_back(withParameters(rows[i].cell(0)));
    size_t picked = co_await selection->offer(std::move(texts));
    page->clear();
    // The place picked counts from the first of the choices: with choices in rows 10 to 12,
    // picking the second gives 1 and so the label in row 11.
    co_return scenario.rowOf(rows[first + picked].cell(1));
}

// Does what the row says of the stage, and gives the seconds for which the next one waits.
double AdvEngine::stageRow(const ScenarioRow& row, const SpritePtr& picture) {
    const std::string &command = row.command, &who = row.cell(0);
    double time = 0;
    if (command == "Bg" || command == "Event") {
        AdvBackdrop* backdrop = command == "Bg" ? stage->background : stage->event;
        // If the picture couldn't be had, the old one stays and there is no wait.
        if (picture) backdrop->show(picture, time = row.seconds(1, kFade));
    } else if (command == "EventOff") {
        stage->event->show(nullptr, time = row.seconds(0, kFade));
    } else if (command == "FadeOut") {
        // Anything but "white", an empty cell included, gives black.
        Color color = row.cell(1) == "white" ? Color{} : Color{0, 0, 0, 1};
        stage->fadeOut(color, time = row.seconds(0, kFade));
    } else if (command == "FadeIn") {
        stage->fadeIn(time = row.seconds(0, kFade));
    } else if (command == "Wait") {
        time = row.seconds(0, 0);
    } else if (command == "Shake") {
        stage->shake(row.seconds(0, kFade));
    } else if (command == "Enter") {
        // Without a named face the row's picture is the default look. Someone already on the stage
        // would lose her present face to it, so setFace gets null and leaves it alone.
        bool keepsHerFace = stage->find(who) && row.cell(2).empty();
        stage->enter(who, row.cell(1), keepsHerFace ? nullptr : picture);
    } else if (command == "Leave") {
        stage->leave(who);
    } else if (AdvActor* she = stage->find(who)) {
        // Text rows come through here too, which is how a page changes its speaker's face before
        // it is said. For someone who isn't on the stage nothing happens.
        command == "Mark" ? she->setMark(picture) : she->setFace(picture);
    }
    return time;
}

void AdvEngine::soundRow(const ScenarioRow& row, AssetFilePtr file) {
    if (!mSounds) return;
    // Read at each sound row, so a changed setting is heard from the next one on.
    mSounds->music.setVolume(config->bgmVolume);
    mSounds->effects.setVolume(config->seVolume);
    if (row.command == "Se") {
        // Effects wait in mRun, so one that is loading isn't dropped by the next.
        start(mRun, playWhenLoaded(mSounds->effects, file));
    } else if (row.command == "Voice") {
        mVoice.clear();
        mSounds->voices.stop();
        start(mVoice, playWhenLoaded(mSounds->voices, file));
    } else {
        // Music still loading is dropped as well, or it would start after a StopBgm.
        mMusic.clear();
        mSounds->music.stop(kFade);
        if (file) start(mMusic, playWhenLoaded(mSounds->music, file, {.loops = true}));
    }
}

}  // namespace engine
