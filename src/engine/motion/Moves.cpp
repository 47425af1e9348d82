/*
 * Animates a node for a set time through a component that writes one value of the node and
 * destroys itself at the end. The free functions read the starting value at the call and hand
 * Course::Start() a function that holds it; Course::Move() then turns passed time into a share and
 * calls that function. Shakes end an earlier one of their kind first, while ScaleTo() and
 * MoveFrom() leave running movements alone.
 */
#include "engine/motion/Moves.h"

#include "engine/Scene.h"
#include "engine/motion/MotionClock.h"
#include "engine/motion/Mover.h"

namespace engine {
namespace {

// One running movement; it removes itself from the node at its end. It isn't a tween, so that code which restarts all
// tweens of a node doesn't affect it.
class Course : public Mover {
public:
    enum class Kind : std::uint8_t { shakePosition, shakeScale, way };
    using Set = std::function<void(Node&, float share)>;

    static void Start(Node* node, Kind kind, float seconds, Curve how, Set set) {
        auto* course = node->Add<Course>();
        course->kind = kind;
        course->seconds = seconds;
        course->curve = std::move(how);
        course->set = std::move(set);
    }
    static void End(Node* node, Kind kind) {
        for (Course* course : node->GetAll<Course>())
            if (course->kind == kind) {
                if (kind != Kind::way && course->set) course->set(*node, 1);  // back to where it began
                Destroy(course);
            }
    }

    void Move() override {
        if (!set) return Destroy(this);  // copied together with a node that was moving
        // The first step adds no time, so a movement shows its share 0 before it goes on.
        if (!std::exchange(isFresh, false)) time += MotionStep(MotionClock::byPlace, *GetNode());
        // Cut to exactly 1, which the test below relies on: 0.52 of 0.5 seconds gives 1, not 1.04.
        // With 0 seconds the first step is also the last.
        const float share = seconds > 0 ? std::min(time / seconds, 1.f) : 1;
        set(*GetNode(), curve.At(share));
        if (share == 1) Destroy(this);
    }

    FIELDS_AFTER(Mover);

private:
    Kind kind = Kind::way;
    float seconds = 0, time = 0;
    Curve curve;
    Set set;
    bool isFresh = true;
};

// Swings that differ on each axis and die away.
Vec3 Swing(float share, float seconds) {
    if (share >= 1) return {};
    // Makes 11, 13 and 9 swings per second on x, y and z, whatever the length. At share 0.5 of a
    // 0.5 second shake, x has made 2.75 swings and the strength is halved.
    const float time = share * seconds * 2 * pi;
    return Vec3{std::sin(time * 11), std::sin(time * 13 + 2), std::sin(time * 9 + 4)} * (1 - share);
}

}  // namespace

void ShakePosition(Node* node, Vec3 strength, float seconds) {
    if (!node) return;
    // Must come before the rest is read: in mid-swing the swung position would become the rest,
    // and the node would stay there.
    Course::End(node, Course::Kind::shakePosition);
    const Vec3 rest = node->GetLocalPosition();
    Course::Start(node, Course::Kind::shakePosition, seconds, {},
                  [=](Node& n, float share) { n.SetLocalPosition(rest + strength * Swing(share, seconds)); });
}

void ShakeScale(Node* node, Vec3 strength, float seconds) {
    if (!node) return;
    Course::End(node, Course::Kind::shakeScale);
    const Vec3 rest = node->GetLocalScale();
    Course::Start(node, Course::Kind::shakeScale, seconds, {},
                  [=](Node& n, float share) { n.SetLocalScale(rest + strength * Swing(share, seconds)); });
}

void ScaleTo(Node* node, Vec3 scale, float seconds, Curve how) {
    if (!node) return;
    const Vec3 from = node->GetLocalScale();
    Course::Start(node, Course::Kind::way, seconds, std::move(how),
                  [=](Node& n, float share) { n.SetLocalScale(Mix(from, scale, share)); });
}

void MoveFrom(Node* node, Vec3 point, float seconds, Curve how) {
    if (!node) return;
    // Both ends are kept in the parent's space, so the path goes along when the parent moves.
    const Vec3 from = node->GetParent() ? node->GetParent()->ToLocal(point) : point, to = node->GetLocalPosition();
    Course::Start(node, Course::Kind::way, seconds, std::move(how),
                  [=](Node& n, float share) { n.SetLocalPosition(Mix(from, to, share)); });
}

void EndMoves(Node* node) {
    if (!node) return;
    for (const auto kind : {Course::Kind::shakePosition, Course::Kind::shakeScale, Course::Kind::way}) Course::End(node, kind);
}

}  // namespace engine
