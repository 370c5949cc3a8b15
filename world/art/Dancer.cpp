#include "art/Dancer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "art/Words.h"

namespace art {

namespace {

using enum Stance::Control;

constexpr double kDegree = M_PI / 180;
constexpr const char* kSides[] = {"_l", "_r"};

// Which way is outwards.
double outOf(int side) {
    return side ? 1 : -1;
}
// Of something that hangs, clockwise from straight down.
double angleOf(Point way) {
    return std::atan2(-way.real(), way.imag()) / kDegree;
}
// 0 up to `from`, 1 from `to` on.
double ramp(double value, double from, double to) {
    double t = std::clamp((value - from) / (to - from), 0.0, 1.0);
    return t * t * (3 - 2 * t);
}
// Itself while it is small, and never more than the limit.
double softly(double value, double limit) {
    return limit * std::tanh(value / limit);
}

double eyesAt(const Dance& dance, double time) {
    double open = 1;
    for (double blink : dance.blinks) open *= 0.1 + 0.9 * ramp(std::abs(time - blink), 0.02, 0.11);
    return open;
}

}  // namespace

Point Dancer::Spring::follow(Point target, double hertz, double damping, double dt) {
    if (!std::exchange(hasBegun, true)) at = target;
    double rate = 2 * M_PI * hertz;
    speed += ((target - at) * rate - 2 * damping * speed) * rate * dt;
    return at += speed * dt;
}

Dancer::Dancer(std::vector<Joint> joints, pugi::xml_node motions) : mJoints(std::move(joints)) {
    for (auto node : motions.children("Lag")) {
        auto number = [&](const char* name) { return node.attribute(name).as_double(); };
        mLags.push_back({joint(node.attribute("bone").value()),
                         number("hertz"),
                         number("hangs"),
                         number("sways"),
                         number("slides"),
                         number("rises"),
                         number("lifts"),
                         number("widens"),
                         {},
                         {}});
    }
}

int Dancer::joint(const std::string& name) const {
    auto found = std::ranges::find(mJoints, name, &Joint::name);
    if (found == mJoints.end()) fail("there is no bone \"" + name + "\"");
    return static_cast<int>(found - mJoints.begin());
}

// Where the moves so far have taken it.
Dancer::Placed Dancer::placed(int index) const {
    const Joint& joint = mJoints[index];
    const Move& move = mFrame.moves[index];
    if (joint.parent < 0) return {joint.at + move.shift, move.turn};
    Placed parent = placed(joint.parent);
    Point way = joint.at + move.shift - mJoints[joint.parent].at;
    return {parent.at + way * std::polar(1.0, parent.angle * kDegree), parent.angle + move.turn};
}

std::vector<Dancer::Frame> Dancer::perform(const Dance& dance) {
    constexpr int kStepsAFrame = 6;
    int steps = static_cast<int>(std::lround(dance.length() * 30)) * kStepsAFrame;
    double dt = dance.length() / steps;
    mLoose = {};
    for (Lag& lag : mLags) lag.place = lag.angle = {};

    std::vector<Frame> frames;
    // What swings must have settled, or in a loop found its rhythm, before it begins.
    for (int step = -2 * steps; step <= steps; ++step) {
        double time = (dance.loops ? (step + 2 * steps) % steps : std::max(step, 0)) * dt;
        Stance stance = dance.at(time), next = dance.at(time + dt);
        auto speedOf = [&](int control) { return std::abs(next[control] - stance[control]) / dt; };
        mFrame = {step * dt, std::vector<Move>(mJoints.size()), {}};
        loosen(stance, dt);
        poseTrunk(stance);
        move("eyes").height = eyesAt(dance, time);
        for (int side : {0, 1}) {
            poseArm(stance, side);
            poseLeg(stance, side, speedOf(FootX + side * kSide));
        }
        poseSkirt(stance);
        move("root").shift = {0, -stance[Hop]};
        for (Lag& lag : mLags) swing(lag, stance[Flare] + 0.45 * speedOf(Spin), dt);
        poseWhole(stance);
        if (step >= 0 && step % kStepsAFrame == 0) frames.push_back(mFrame);
    }
    return frames;
}

// Follow-through: the further out on a limb, the later it arrives, and the more it overshoots.
void Dancer::loosen(Stance& stance, double dt) {
    constexpr struct {
        int control;
        double hertz, damping;
    } kLoose[] = {{Lean, 7, 0.55},  {Tilt, 4.5, 0.45},        {Nod, 5, 0.4},
                  {Upper, 7, 0.55}, {Upper + kSide, 7, 0.55}, {Item, 4, 0.35},
                  {Fore, 4.8, 0.5}, {Fore + kSide, 4.8, 0.5}};
    for (auto [control, hertz, damping] : kLoose) {
        Spring& spring = mLoose[control];
        double target = stance[control], now = spring.at.real();
        if (spring.hasBegun) target = now + std::remainder(target - now, 360);
        stance[control] = spring.follow(target, hertz, damping, dt).real();
    }
}

void Dancer::poseTrunk(const Stance& stance) {
    move("hips") = {{stance[HipsX], stance[HipsY]}, stance[Sway]};
    move("body").turn = stance[Lean] - stance[Sway];
    // Shoulders come down with a bowed head, so that it never leaves its neck.
    move("body").shift = {0, stance[Nod] * 0.4};
    move("head") = {{0, stance[Nod] * 0.6}, stance[Tilt]};
    // In a spin her face goes round ahead of her.
    move("face").shift = {stance[LookX] - 26 * std::sin(stance[Spin] * 2 * M_PI), stance[LookY]};
    move("fringe").shift = move("face").shift * 0.35;
}

void Dancer::poseArm(const Stance& stance, int side) {
    std::string of = kSides[side];
    double out = outOf(side), upper = stance[Upper + side * kSide];
    Point toElbow = rest("elbow" + of) - rest("arm" + of);
    Point toGrip = rest("grip" + of) - rest("hand" + of);
    // Arms as short as hers have to stretch, and to give way, to get past that head.
    double raised = ramp(upper, 75, 135);
    double away = raised * (6 + std::max(0.0, out * stance[Tilt]));
    double arm = move("arm" + of).turn = -out * (upper - away) - angleOf(toElbow);
    move("elbow" + of).shift = toElbow * (stance[Reach + side * kSide] * (1 + 0.5 * raised) - 1);
    Move& hand = move("hand" + of);
    hand.turn = -out * (stance[Fore + side * kSide] - away) - angleOf(toGrip) - arm;
    hand.width = hand.height = 1 + 0.12 * raised;
    move("cuff" + of).turn = -softly(arm * 0.8, 70);
    // What she holds stays upright, or leans away from her head.
    move("grip" + of).turn = stance[Item] + out * (10 + 16 * raised) - arm - hand.turn;

    double shoulder = placed(joint("arm" + of)).at.imag();
    if (upper > 92) mFrame.front += "arm" + of + ", ";
    if (upper > 92 || placed(joint("grip" + of)).at.imag() < shoulder + 110)
        mFrame.front += "item" + of + ", hand" + of + ", ";
}

// Seen from the front, a knee bends mostly towards us: the leg gets shorter, and a little crooked.
void Dancer::poseLeg(const Stance& stance, int side, double footSpeed) {
    std::string of = kSides[side];
    double out = outOf(side);
    double lift = stance[Lift + side * kSide] + softly(footSpeed * 0.09, 30);  // it never drags
    Point foot = rest("foot" + of) + Point(out * stance[FootX + side * kSide], -lift);
    Placed hip = placed(joint("leg" + of));
    Point leg = foot - hip.at, straight = rest("foot" + of) - rest("leg" + of);
    double slack = std::max(0.0, std::abs(straight) - std::abs(leg));
    Point aside = leg / std::abs(leg) * Point(0, -out) * softly(slack * 0.9, 62) * stance[Knees];
    double share = (rest("knee" + of) - rest("leg" + of)).imag() / straight.imag();
    Point knee = hip.at + leg * share + aside;
    double thigh = angleOf(knee - hip.at), shin = angleOf(foot - knee);
    move("leg" + of).turn = thigh - hip.angle;
    move("knee" + of) = {knee - rest("knee" + of), (thigh + shin) / 2};
    move("foot" + of) = {foot - rest("foot" + of),
                         shin * ramp(lift, 0, 60) - out * stance[Toe + side * kSide]};
}

// A skirt goes with the legs in it, whatever its length.
void Dancer::poseSkirt(const Stance& stance) {
    for (auto [cloth, limb] :
         {std::pair<std::string, std::string>{"hem", "knee"}, {"train", "foot"}}) {
        Point left = move(limb + "_l").shift, right = move(limb + "_r").shift;
        Move& skirt = move(cloth);
        skirt.shift = (left + right) * 0.5;
        skirt.width = 1 + std::max(0.0, (right - left).real()) / 330;
        skirt.turn = cloth == "hem" ? stance[Sway] * 0.7 : 0;
    }
}

void Dancer::swing(Lag& lag, double flare, double dt) {
    constexpr double kDamping = 0.3;
    Placed now = placed(lag.joint);
    Point behind = lag.place.follow(now.at, lag.hertz, kDamping, dt) - now.at;
    double angle = lag.angle.follow(now.angle * (1 - lag.hangs), lag.hertz, kDamping, dt).real();
    // It flies up when she falls or spins.
    double flying = std::max(softly(flare - behind.imag() / 70, 1.1), -0.15);
    double aside = softly(behind.real(), 70);
    Move& move = mFrame.moves[lag.joint];
    move.turn += angle - now.angle - aside * lag.sways + flying * lag.rises;
    move.shift += Point(aside * lag.slides, -flying * lag.lifts);
    move.width *= 1 + flying * lag.widens;
}

void Dancer::poseWhole(const Stance& stance) {
    double turned = std::cos(stance[Spin] * 2 * M_PI);
    Move& root = move("root");
    root.height = 1 - stance[Squash];
    // She is flat, and must never be seen from her edge.
    root.width = std::copysign(0.55 + 0.45 * std::abs(turned), turned) * (1 + stance[Squash] * 0.7);
}

}  // namespace art
