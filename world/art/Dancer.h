#pragma once

#include <complex>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "art/Choreography.h"

namespace art {

// A place of the drawing: x to the right, y down. Multiplying turns it clockwise.
using Point = std::complex<double>;

// Makes bones of stances: bends the knees over feet that stay put, and lets all that hangs on a
// girl swing behind.
class Dancer {
public:
    struct Joint {
        std::string name;
        int parent;
        Point at;
    };
    // What is done to a bone, in its parent's space.
    struct Move {
        Point shift;
        double turn = 0, width = 1, height = 1;
    };
    struct Frame {
        double time;
        std::vector<Move> moves;  // by joint
        std::string front;        // the slots that come before the face
    };

    // The <Lag>s of `motions` say what swings.
    Dancer(std::vector<Joint> joints, pugi::xml_node motions);

    // From its beginning to its end, thirty frames a second.
    std::vector<Frame> perform(const Dance& dance);

private:
    // Follows a target, late and too far.
    struct Spring {
        Point at, speed;
        bool hasBegun = false;
        Point follow(Point target, double hertz, double damping, double dt);
    };
    struct Lag {
        int joint;
        double hertz, hangs, sways, slides, rises, lifts, widens;
        Spring place, angle;
    };
    struct Placed {
        Point at;
        double angle;
    };

    int joint(const std::string& name) const;
    Move& move(const std::string& name) { return mFrame.moves[joint(name)]; }
    Point rest(const std::string& name) const { return mJoints[joint(name)].at; }
    Placed placed(int joint) const;

    void loosen(Stance& stance, double dt);
    void poseTrunk(const Stance& stance);
    void poseArm(const Stance& stance, int side);
    void poseLeg(const Stance& stance, int side, double footSpeed);
    void poseSkirt(const Stance& stance);
    void swing(Lag& lag, double flare, double dt);
    void poseWhole(const Stance& stance);

    std::vector<Joint> mJoints;
    std::vector<Lag> mLags;
    std::array<Spring, Stance::kControls> mLoose;
    Frame mFrame;
};

}  // namespace art
