/*
 * Draws the tutorial overlay from one state at a time: the state given on opening, then those that
 * arrive by event. UpdateScreen switches the parts on or off and starts their tweens, and arrange
 * then places them around the hole, again on every late update. The message is typed out by a
 * routine that shares its label with NextSequence, so a tap first completes the text and only then
 * runs the state's action. Skipping pauses the battle, asks, and hands the answer to the director.
 */
#include "story/tutorial/ScreenTutorial.h"

#include "battle/BattleManager.h"
#include "engine/anim/Tween.h"
#include "engine/core/Utf.h"
#include "pool/story/TutorialQueries.h"
#include "shell/dialogs/Ask.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

namespace {

// At this step the skip button stays hidden, whatever the state says.
constexpr int32_t kStepWithoutSkip = 1370;
// Added to the hole's whole width and height. The frame's margin runs from 48 + 16 = 64 at glow 0
// down to 48 at glow 1.
constexpr float kGlowMargin = 60, kFrameMargin = 48, kFramePulse = 16;

void place(Object& object, const Rect& rect, float margin) {
    object.setLocalPosition(rect.center());
    // Half of the margin falls on each side: 60 reaches 30 beyond every edge.
    object.setSize(rect.size() + Vec2{margin, margin});
}

// Puts it at the first edge, or at the second where it would cover one of these there.
void keepClear(Object& object, float Vec2::* axis, float first, std::span<const Rect> taken) {
    auto moveTo = [&](float edge) {
        Layout& layout = object.layout;
        // Anchors and pivot share one edge, so the position is the gap between that edge of the
        // parent and the same edge of the object.
        layout.anchorMin.*axis = layout.anchorMax.*axis = layout.pivot.*axis = edge;
        // The gap has to point inwards: -20 at edge 1 becomes 20 at edge 0. Taking the absolute
        // value first lets this run every frame without the sign flipping back and forth.
        layout.position.*axis = std::abs(layout.position.*axis) * (edge == 0 ? 1 : -1);
    };
    moveTo(first);
    // Measured after the move, since the question is what it would cover at the first edge.
    Rect own = placeOnSheet(object);
    bool covers = std::ranges::any_of(taken, [&](const Rect& rect) {
        Rect shared = intersection(own, rect);
        // Rectangles that only touch, and empty ones, do not count as covered.
        return shared.w > 0 && shared.h > 0;
    });
    if (covers) moveTo(1 - first);
}

}  // namespace

void ScreenTutorial::OnEnabledScreen() {
    imageVessamor->show("");
    // The state given when the dialog was added; without one the parts stay as they are until the
    // first event.
    if (const auto* param = argument<ArgumentScreenTutorial>()) UpdateScreen(*param);
    btn_Skip->onClick(shown(), [this] { OpenSkipConfirm(); });
    btn_MessageNext->onClick(shown(), [this] { NextSequence(); });
    play(shown(), tween(*imageMessageNext, {0, 180, 0}, 1, &Object::rotation)
                      .from({})
                      .ease(Ease::Linear)
                      .loops(kEndless, Loop::Yoyo));
    receive<ScreenTutorialUpdateEvent>(shown(),
                                       [this](const auto& event) { UpdateScreen(event.param); });
}

void ScreenTutorial::OnDisableScreen() {
    for (Bag* bag : {&tweenerCursor, &tweenerEffect, &disposableMessageEffect}) bag->clear();
}

// A state replaces the one before it, except for the mask's colour, which stays unless the state
// sets one.
void ScreenTutorial::UpdateScreen(const ArgumentScreenTutorial& param) {
    imageMask->hasHole = param.isViewUnmask;
    imageEffect->object().setActive(param.isViewUnmask);
    imageEffectDeco->setActive(param.isViewUnmask);
    if (param.isViewUnmask) showCutOut(param);

    rectTransformCursor->setActive(param.isViewCursor);
    if (param.isViewCursor) cursor(param.cursorDir);

    imageMessage->setActive(param.isMessage);
    btn_MessageNext->object().setActive(param.isMessage);
    if (param.isMessage) showMessage(param);

    if (param.isSetMaskColor) {
        imageMask->color = param.MaskColor.withAlpha(std::min(param.MaskColor.a, 1.f));
    }
    btn_Skip->object().setActive(!param.isSkipBtnOff &&
                                 TutorialCityManager::Instance().tutorialSequence !=
                                     kStepWithoutSkip);
    // Runs after showCutOut, because all places are taken from the hole set there.
    arrange();
}

// --- the cut-out ---

void ScreenTutorial::showCutOut(const ArgumentScreenTutorial& param) {
    // With a message the tap belongs to the message, so the hole lets no touches through; without
    // one the player has to press what lies beneath.
    ReverseMask::Hole hole{.passesTouches = !param.isMessage};
    if (param.RectTransformUnmask) {
        const auto* image = param.RectTransformUnmask->get<Image>();
        hole.follows = param.RectTransformUnmask;
        hole.fitsTarget = true;
        // The hole takes the outline of the target's sprite unless the state asks for a square
        // one.
        if (image && !param.Square) hole.shape = image->sprite;
    } else {
        // Position is the middle of the hole: position (-318, 80) with size (320, 305) gives the
        // corner (-478, -72.5).
        Vec2 corner = param.Position - param.Size * 0.5f;
        // With a widget to follow, the corner becomes an offset from the widget's expected middle.
        // Without one it stays a place on the sheet, and hole.follows is null.
        if (param.control) corner = corner - param.controlPosition;
        hole.place = {corner.x, corner.y, param.Size.x, param.Size.y};
        hole.follows = param.control;
    }
    imageMask->setHole(std::move(hole));
    effect();
}

void ScreenTutorial::effect() {
    // The old tween must end first, or two of them would write mGlow in turn.
    tweenerEffect.clear();
    play(tweenerEffect, tween<float>(0, 1, 0.4, [this](float v) {
                            // Kept for arrange, which sizes the frame by it, so that frame, glow
                            // and outline pulse together.
                            mGlow = v;
                            imageEffect->setAlpha(0.75f + 0.25f * v);
                            mDecoFrame->outlineDistance = {2 + 2 * v, 2 + 2 * v};
                            mDecoFrame->outlineColor.a = 0.2f + 0.05f * v;
                        }).loops(kEndless, Loop::Yoyo));
}

void ScreenTutorial::cursor(CursorDir cursor_dir) {
    mCursorDir = cursor_dir;
    tweenerCursor.clear();
    auto height = [](Object& object) -> float& { return object.layout.position.y; };
    // The hand swings between 0 and CURSOR_POS_Y, which is negative, so it dips by 80 and comes
    // back.
    play(tweenerCursor, tween(*imageCursor, CURSOR_POS_Y, CURSOR_DURATION, height)
                            .from(0)
                            .ease(Ease::OutSine)
                            .loops(kEndless, Loop::Yoyo));
}

// Everything follows the cut-out, which may move.
void ScreenTutorial::arrange() {
    const Rect& hole = imageMask->holePlace();
    place(imageEffect->object(), hole, kGlowMargin);
    place(*imageEffectDeco, hole, kFrameMargin + kFramePulse * (1 - mGlow));

    Vec2 hand = imageCursor->size();
    // CURSOR_POS_Y is negative, so this is the hand's height plus its swing: a hand 120 high
    // reaches 200.
    float reach = hand.y - CURSOR_POS_Y;
    // From below only where it can be seen there.
    bool isBelow = mCursorDir == CursorDir::UP && hole.y - hand.y > imageMask->object().rect().y;
    float side = isBelow ? -1 : 1;
    rectTransformCursor->rotation.z = isBelow ? 180 : 0;
    // Leaves room for the whole swing, so that the hand's tip just meets the hole's edge at the
    // end of it. A hole 100 high and a hand 120 high give 50 + 80 + 60 = 190 between the middles.
    float distance = hole.h / 2 - CURSOR_POS_Y + hand.y / 2;
    rectTransformCursor->setLocalPosition(hole.center() + Vec2{0, side * distance});

    // The strip that the hand sweeps, from the hole's edge outwards on the side where the hand
    // stands.
    Rect way{hole.center().x - hand.x / 2, side > 0 ? hole.top() : hole.y - reach, hand.x, reach};
    // What isn't shown is passed as an empty rectangle, which nothing can cover.
    const Rect taken[] = {imageMask->hasHole ? hole : Rect{},
                          rectTransformCursor->isActiveSelf() ? way : Rect{}};
    // The message prefers the bottom and the skip button the right; each goes to the opposite edge
    // when the hole or the hand is in its way.
    keepClear(*imageMessage, &Vec2::y, 0, taken);
    keepClear(btn_Skip->object(), &Vec2::x, 1, taken);
}

// --- the message ---

void ScreenTutorial::showMessage(const ArgumentScreenTutorial& param) {
    setMessageText = param.Message;
    imageVessamor->UpdateContentByPath(
        poolOf<TutorialQueries>().getTutorialMessageIconPath(param.MessageVessamorID));
    // The mark also tells NextSequence whether the text is complete, so it has to be hidden before
    // the typing starts.
    imageMessageNext->setActive(false);
    MessageNextAction = param.NextAction;
    // Ends the typing of the message before, which would otherwise write into the same label.
    disposableMessageEffect.clear();
    start(disposableMessageEffect, MessageViewAsync());
}

Routine<> ScreenTutorial::MessageViewAsync() {
    text_Message->setText("");
    // One character a frame, beginning with none. The loop compares the label itself, so it also
    // ends when NextSequence has filled in the whole text; an empty message ends it at once.
    for (size_t end = 0; text_Message->text() != setMessageText; co_await frames(1)) {
        text_Message->setText(setMessageText.substr(0, end));
        // Moves on by a whole code point, so that a character of several bytes is never cut in
        // two.
        if (end < setMessageText.size()) nextCodePoint(setMessageText, end);
    }
    imageMessageNext->setActive(true);
}

void ScreenTutorial::NextSequence() {
    // The first tap only completes the text. The typing routine sees that on its next turn and
    // shows the mark, and from then on a tap goes to the next step.
    if (!imageMessageNext->isActiveSelf()) return text_Message->setText(setMessageText);
    // Once: the next state may take a while to come.
    if (auto action = std::exchange(MessageNextAction, nullptr)) action();
}

// --- skipping ---

// The question is answered also when the overlay goes beneath it.
void ScreenTutorial::OpenSkipConfirm() {
    start(life(), askToSkip());
}

Routine<> ScreenTutorial::askToSkip() {
    // resumeAfterSkipQuestion asks the same condition before it plays the tweens again; the two
    // must stay alike, or the battle could remain paused.
    if (!TutorialCityManager::Instance().isTutorialBossBattleEnd()) {
        BattleManager::Instance().TweenPauseAll();
    }
    OnAllSkip(co_await ask("DIALOG_TUTORIAL_ALLSKIPCONFIRM"));
}

void ScreenTutorial::OnAllSkip(int select) {
    TutorialCityManager& director = TutorialCityManager::Instance();
    // 0 goes on with the tutorial; every other answer skips all of it.
    select != 0 ? director.TutorialSkipAll() : director.resumeAfterSkipQuestion();
}

}  // namespace game
