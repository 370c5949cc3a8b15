/*
 * Registers the components of the release show and the attributes through which a layout fills
 * them. Plain fields are bound directly. Lists of steps come as one string, which readAttribute()
 * cuts at the commas and gives piece by piece to the read() for that kind of step; the setter from
 * stepsOf() then stores the finished list in the widget. A new kind of step needs a read() of its
 * own.
 */
#include "story/release/ReleaseWidgets.h"

#include <sstream>

#include "shell/animation/EaseAttribute.h"
#include "story/release/PerformanceReleasePanMask.h"
#include "story/release/ReleaseTracks.h"
#include "story/release/UiTrace.h"

namespace game {
namespace {

bool read(std::istream& words, Ease& to) {
    std::string name;
    // False for a missing word as well as for a name that parse() turns down.
    return words >> name && parse(name, to);
}

// "x y"
bool read(std::istream& words, FlowParam& to) {
    return !(words >> to.PositionStand.x >> to.PositionStand.y).fail();
}

// "Position x y", "Move x y seconds ease", "Wait seconds" or "Bloom2Iteration"
bool read(std::istream& words, PanParam& to) {
    // Must keep the order of PanType, because the index found is cast to it: "Move" is at 1 and
    // becomes PanType::Move.
    constexpr std::string_view kTypes[] = {"Wait", "Move", "Position", "Bloom2Iteration"};
    std::string name;
    words >> name;
    const auto* type = std::ranges::find(kTypes, name);
    // A blank piece ends here too, since no word could be read from it.
    if (type == std::end(kTypes)) return false;
    to.Type = static_cast<PanType>(type - kTypes);
    const bool moves = to.Type == PanType::Move;
    if (moves || to.Type == PanType::Position) words >> to.Position.x >> to.Position.y;
    if (moves || to.Type == PanType::Wait) words >> to.Time;
    // A missing or malformed number leaves the stream failed, so that reading the ease fails as
    // well. "Position 960 -40" sets the place and leaves Time at 0.
    return moves ? read(words, to.Ease) : !words.fail();
}

// "from to seconds ease"
bool read(std::istream& words, PerformanceReleaseScaleParam& to) {
    // "1 1.2 0.5" and the name of an ease grow from 1 to 1.2 in half a second.
    return words >> to.ScaleStart >> to.ScaleEnd >> to.TimeTransition && read(words, to.Ease);
}

// Steps with commas between them.
template <class Step>
struct Steps {
    // Carries the list from readAttribute() to the setter that stepsOf() makes.
    std::vector<Step> all;
};
template <class Step>
void readAttribute(const Attribute& from, Steps<Step>& to) {
    std::istringstream steps(from.value());
    // "0 0, -300 120" gives two stations, as reading skips the blank after the comma. An empty
    // value gives no steps and a comma at the very end adds none, but two commas in a row are an
    // error.
    for (std::string step; std::getline(steps, step, ',');) {
        std::istringstream words(step);
        if (!read(words, to.all.emplace_back())) from.fail("this is no step: " + step);
    }
}
template <class Widget, class Step>
auto stepsOf(std::vector<Step> Widget::* field) {
    // Replaces the widget's list rather than adding to it. The member pointer is captured by
    // value, so the setter can be kept after this call.
    return [field](Widget& widget, const Steps<Step>& steps) { widget.*field = steps.all; };
}

void registerPanMask(LayoutLoader& layouts) {
    using Pan = PerformanceReleasePanMask;
    // The strings are what layouts have to spell. A field can be renamed without touching them,
    // but not the other way round.
    layouts.registerWidget<Pan>("PerformanceReleasePanMask")
        .attribute("imageBg", &Pan::imageBg)
        .attribute("imageMaskBase", &Pan::imageMaskBase)
        .attribute("rectTransformStand", &Pan::rectTransformStand)
        .attribute("rectTransformTarget", &Pan::rectTransformTarget)
        .attribute("particleSystemFragment", &Pan::particleSystemFragment)
        .attribute("listPanParam", stepsOf(&Pan::listPanParam))
        .attribute("listFlowParam", stepsOf(&Pan::listFlowParam))
        .attribute("shakeScaleDuration", &Pan::shakeScaleDuration)
        .attribute("shakeScaleStrength", &Pan::shakeScaleStrength)
        .attribute("shakeScaleVibrato", &Pan::shakeScaleVibrato)
        .attribute("shakeScaleRandomness", &Pan::shakeScaleRandomness);
    layouts.registerWidget<StaysInPlace>("StaysInPlace");
    layouts.registerWidget<UiTrace>("UiTrace").attribute("rectTransformTarget",
                                                         &UiTrace::rectTransformTarget);
}

void registerStandMove(LayoutLoader& layouts) {
    using Move = PerformanceReleaseStandMove;
    // The times and distances keep the defaults of the class where a layout leaves them out.
    layouts.registerWidget<Move>("PerformanceReleaseStandMove")
        .attribute("imageTarget", &Move::imageTarget)
        .attribute("moveBeginAnchoredPosition", &Move::moveBeginAnchoredPosition)
        .attribute("moveX", &Move::moveX)
        .attribute("moveY", &Move::moveY)
        .attribute("moveDuration", &Move::moveDuration)
        .attribute("moveEase", &Move::moveEase)
        .attribute("fadeInDuration", &Move::fadeInDuration)
        .attribute("fadeInEase", &Move::fadeInEase)
        .attribute("fadeWait", &Move::fadeWait)
        .attribute("fadeOutDuration", &Move::fadeOutDuration)
        .attribute("fadeOutEase", &Move::fadeOutEase);
}

}  // namespace

void registerReleaseWidgets(LayoutLoader& layouts) {
    using Start = PerformanceReleaseInitialize;
    using Scale = PerformanceReleaseScale;
    registerPanMask(layouts);
    registerStandMove(layouts);
    // The mask uses the Image on its object without testing for it, so the two are registered
    // together.
    layouts.registerWidget<PerformanceReleaseMask>("PerformanceReleaseMask")
        .with<Image>()
        .attribute("Reverse", &PerformanceReleaseMask::Reverse);
    layouts.registerWidget<Start>("PerformanceReleaseInitialize")
        .attribute("imageMaskIn", &Start::imageMaskIn)
        .attribute("imageMaskOut", &Start::imageMaskOut)
        .attribute("performanceReleasePanMask", &Start::performanceReleasePanMask);
    layouts.registerWidget<Scale>("PerformanceReleaseScale")
        .attribute("objTarget", &Scale::objTarget)
        .attribute("InitializeScale", &Scale::InitializeScale)
        .attribute("listParam", stepsOf(&Scale::listParam));
    layouts.registerWidget<PerformanceReleaseColor>("PerformanceReleaseColor")
        .attribute("objTarget", &PerformanceReleaseColor::objTarget)
        .attribute("ease", &PerformanceReleaseColor::ease);
    // These three act when their clip starts and have nothing to set.
    layouts.registerWidget<PerformanceReleaseVoice>("PerformanceReleaseVoice");
    layouts.registerWidget<PerformanceReleaseEnd>("PerformanceReleaseEnd");
    layouts.registerWidget<PerformanceReleaseRemovePiece>("PerformanceReleaseRemovePiece");
}

}  // namespace game
