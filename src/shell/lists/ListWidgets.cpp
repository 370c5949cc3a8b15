/*
 * Registers elements with the layout loader: for a name in a layout, the class to create and the
 * attributes that set its fields. registerListWidgets() is the entry; it runs the groups in turn,
 * adds the widgets that need setters of their own, and loads the styles at the end. Lists come in
 * two parts: the base registered here holds the shared attributes, and registerList() in the
 * header extends it with a list's own data and cells.
 */
#include "shell/lists/ListWidgets.h"

#include "engine/gfx/Material.h"
#include "engine/layout/LayoutError.h"
#include "shell/animation/TapEffectManager.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/animation/WindowEntries.h"
#include "shell/lists/ListScrollBars.h"
#include "shell/widgets/MarqueeText.h"
#include "shell/widgets/ObjectGrayScale.h"
#include "shell/widgets/PictureSlot.h"
#include "shell/widgets/ReplaceImageMaterial.h"

namespace game {
namespace {

// Stands in for a factory, so that the plain element has a type to hang attributes on. Used
// directly in a layout it throws, because mMakeCell is set by addList(), which knows the class of
// the cells.
QmrListViewBase& refuse(Object& object) {
    throw LayoutError(object.name + " must be a list that is registered with its cells");
}

// The snap settings lie one level down, in the controller's snap, which a pointer to a member of
// the controller can't reach, so this wraps the inner pointer in a setter.
template <class Value>
auto inSnap(Value QmrListViewScrollController::Snap::* part) {
    return [part](QmrListViewScrollController& controller, Value value) {
        controller.snap.*part = value;
    };
}

void registerLists(LayoutLoader& layouts) {
    using Controller = QmrListViewScrollController;
    layouts.registerWidget<Controller>("QmrListViewScrollController")
        .choice("direction", &Controller::directionOfRecognize,
                {{"vertical", Controller::Vertical}, {"horizontal", Controller::Horizontal}})
        .attribute("sensitivity",
                   [](Controller& controller, float rows) { controller.scrollSensitivity = rows; })
        .attribute("inertia", &Controller::inertia)
        .attribute("decelerationRate", &Controller::decelerationRate)
        .attribute("snap", inSnap(&Controller::Snap::Enable))
        .attribute("snapVelocity", inSnap(&Controller::Snap::VelocityThreshold))
        .attribute("snapDuration", inSnap(&Controller::Snap::Duration))
        .attribute("autoScrollValue", &Controller::autoScrollValue);
    // The offset and the end margin go through setters since their fields may stay unset; the list
    // then works out its own values, in grid() and ScrollEndMarginCount().
    layouts.registerWidget("QmrListView", refuse)
        .with<Controller>()
        .attribute("cell", &QmrListViewBase::CellBase)
        .attribute("interval", &QmrListViewBase::CellInterval)
        .attribute("offset", [](QmrListViewBase& list, Vec2 offset) { list.CellOffset = offset; })
        .attribute("columns", &QmrListViewBase::CellColumnNum)
        .attribute("loop", &QmrListViewBase::loop)
        .attribute("loopColumnFill", &QmrListViewBase::loopColumnFill)
        .attribute("endMargin", [](QmrListViewBase& list, int rows) { list.endMargin = rows; });
    layouts.registerWidget<ScrollBarBase_ForQMRListView>("ScrollBarBase_ForQMRListView")
        .attribute("controller", &ScrollBarBase_ForQMRListView::controller)
        .attribute("imageCurrentBar", &ScrollBarBase_ForQMRListView::imageCurrentBar);
    layouts.registerWidget<ScrollBarCtrl>("ScrollBarCtrl").extends<ScrollBar>();
}

void registerAnimations(LayoutLoader& layouts) {
    layouts.registerWidget<AEPlayer>("AEPlayer")
        .attribute("isLoop", &AEPlayer::isLoop)
        .attribute("settings", &AEPlayer::AESetting);
    layouts.registerWidget<TapEffectManager>("TapEffectManager");
    layouts.registerWidget<LoadingTextAnimation>("LoadingTextAnimation").with<Label>();
    layouts.registerWidget<ImageBlinkCtrl>("ImageBlinkCtrl").with<Image>();
    layouts.registerWidget<BG_CircleRotation>("BG_CircleRotation").with<Image>();
    layouts.registerWidget<FooterQuestRotation>("FooterQuestRotation").with<Image>();
    layouts.registerWidget<ArrowAnimation>("ArrowAnimation").with<Image>();
}

}  // namespace

void registerListWidgets(LayoutLoader& layouts) {
    registerLists(layouts);
    registerAnimations(layouts);
    registerWindowEntries(layouts);
    // Around what it turns grey, or as an attribute of that.
    auto gray = [](ObjectGrayScale& scale, bool isGray) {
        // Both registrations below share this setter, so Initialized() comes before SetGrayScale()
        // whichever way the attribute is given.
        scale.Initialized();
        scale.SetGrayScale(isGray);
    };
    layouts.registerWidget<ObjectGrayScale>("ObjectGrayScale").attribute("gray", gray);
    layouts.registerExtra<ObjectGrayScale>().attribute("gray", gray);
    layouts.registerWidget<PictureSlot>("PictureSlot").with<Image>();
    layouts.registerWidget<MarqueeTextCell>("MarqueeTextCell").with<Label>();
    layouts.registerWidget<MarqueeTextController>("MarqueeTextController")
        .attribute("start", &MarqueeTextController::mStartPos)
        .attribute("speed", &MarqueeTextController::mSpeed)
        .attribute("gap", &MarqueeTextController::mRectInterval);
    using Materials = std::shared_ptr<const Material>;
    layouts.registerWidget<ReplaceImageMaterial>("ReplaceImageMaterial")
        .with<Image>()
        .choice("material",
                [](ReplaceImageMaterial& image, Materials (*make)()) {
                    // The table holds functions, so a material is fetched when the attribute is
                    // applied and not while the widgets are registered.
                    image.ReplaceMaterial = make();
                },
                {{"gray", &Material::gray}, {"additive", &Material::additive}});
    // Last, so that the elements its templates may use are known by now.
    layouts.loadStyle("layouts/ListWidgets.xml");
}

}  // namespace game
