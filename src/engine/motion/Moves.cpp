#include "engine/motion/Moves.h"

#include "engine/Scene.h"
#include "engine/motion/Tween.h"

namespace engine {
namespace {

// One movement that was asked for; it takes itself off the node when it is over.
class Move : public Tween {
public:
    enum class Kind : std::uint8_t { shakePosition, shakeScale, way };
    using Set = std::function<void(Node&, float share)>;

    static void Start(Node* node, Kind kind, float seconds, Curve how, Set set) {
        auto* move = node->Add<Move>();
        move->kind = kind;
        move->duration = seconds;
        move->curve = std::move(how);
        move->set = std::move(set);
        move->onFinished.Set([move] { Destroy(move); });
    }
    static void End(Node* node, Kind kind) {
        for (Move* move : node->GetAll<Move>())
            if (move->kind == kind) {
                if (kind != Kind::way) move->Show(1);  // back to where it began
                Destroy(move);
            }
    }

    FIELDS_AFTER(Tween);

protected:
    void Show(float share) override {
        if (set) set(*GetNode(), share);
        else Destroy(this);  // came along with the copy of a node that was just moving
    }

private:
    Kind kind = Kind::way;
    Set set;
};

// Swings that differ on each axis and die away.
Vec3 Swing(float share, float seconds) {
    if (share >= 1) return {};
    const float time = share * seconds * 2 * pi;
    return Vec3{std::sin(time * 11), std::sin(time * 13 + 2), std::sin(time * 9 + 4)} * (1 - share);
}

}  // namespace

void ShakePosition(Node* node, Vec3 strength, float seconds) {
    if (!node) return;
    Move::End(node, Move::Kind::shakePosition);
    const Vec3 rest = node->GetLocalPosition();
    Move::Start(node, Move::Kind::shakePosition, seconds, {}, [=](Node& n, float share) { n.SetLocalPosition(rest + strength * Swing(share, seconds)); });
}

void ShakeScale(Node* node, Vec3 strength, float seconds) {
    if (!node) return;
    Move::End(node, Move::Kind::shakeScale);
    const Vec3 rest = node->GetLocalScale();
    Move::Start(node, Move::Kind::shakeScale, seconds, {}, [=](Node& n, float share) { n.SetLocalScale(rest + strength * Swing(share, seconds)); });
}

void ScaleTo(Node* node, Vec3 scale, float seconds, Curve how) {
    if (!node) return;
    const Vec3 from = node->GetLocalScale();
    Move::Start(node, Move::Kind::way, seconds, std::move(how), [=](Node& n, float share) { n.SetLocalScale(Mix(from, scale, share)); });
}

void MoveFrom(Node* node, Vec3 point, float seconds, Curve how) {
    if (!node) return;
    const Vec3 from = node->GetParent() ? node->GetParent()->ToLocal(point) : point, to = node->GetLocalPosition();
    Move::Start(node, Move::Kind::way, seconds, std::move(how), [=](Node& n, float share) { n.SetLocalPosition(Mix(from, to, share)); });
}

void EndMoves(Node* node) {
    if (!node) return;
    for (const auto kind : {Move::Kind::shakePosition, Move::Kind::shakeScale, Move::Kind::way}) Move::End(node, kind);
}

}  // namespace engine
