#pragma once

#include <string>
#include <vector>

#include "engine/layout/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {

// A picture that gives way to the next in a cross-fade.
class AdvBackdrop : public Component {
public:
    void show(SpritePtr picture, double time);  // null: it fades away
    bool isShown() const { return mIsShown; }
    void clear();

private:
    Image *behind, *front;
    WIDGETS(behind, front)
    bool mIsShown = false;
    Bag mFade;
};

// A character who stands in a scene.
class AdvActor : public Component {
public:
    std::string who;

    void walkTo(float x, bool isNew);
    void leave();  // and is destroyed
    float place() const { return mPlace; }
    void setFace(SpritePtr face);  // null: she keeps the one she has
    void setMark(SpritePtr sign);  // null: none
    void setDimmed(bool isDimmed);

private:
    Image *picture, *mark;
    WIDGETS(picture, mark)
    float mPlace = 0;
    bool mIsDimmed = false;
    Bag mWalk, mPop, mLight;
};

// All that a scenario shows behind its pages.
class AdvStage : public Component {
public:
    TemplatePtr actor;    // what a character is built from
    float spacing = 500;  // from the middle to the places beside it

    AdvBackdrop *background, *event;

    void enter(const std::string& who, const std::string& place, SpritePtr face);
    void leave(const std::string& who);  // empty: everybody
    AdvActor* find(const std::string& who) const;
    void highlight(const std::string& speaker);  // empty: nobody is dimmed
    void clearMarks();
    bool showsActors() const { return !mActors.empty() && !event->isShown() && !mIsCovered; }

    void fadeOut(Color color, double time);
    void fadeIn(double time);
    void shake(double time);
    void clear();  // at once

private:
    Object *scene, *actors;
    Image* cover;
    WIDGETS(background, event, scene, actors, cover)
    std::vector<Ref<AdvActor>> mActors;  // but for those who are leaving
    bool mIsCovered = false;
    Bag mFade, mShake;
};

}  // namespace engine
