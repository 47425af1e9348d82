// Lines between nodes, for the FlatLine on the same node: straight through all of them, trembling like a spark, or in an arc.
#pragma once
#include "engine/Random.h"
#include "engine/draw/FlatLine.h"

namespace layout {

// A straight piece between two points.
struct Line {
    engine::Vec3 p0, p1;
    FIELDS(p0, p1);
};

}  // namespace layout

// Hands the FlatLine on its node a fresh set of points on every step, so the line follows nodes
// that move.
class Line_linker : public engine::Behaviour {
public:
    ENUM_IN_CLASS(lineTyle, normal, projectile)

    lineTyle type{};
    // When set, it takes precedence over targets, and the line starts at this node.
    engine::OptionalRef<engine::Node> target;
    std::vector<engine::Ref<engine::Node>> targets;  // used when no single target is set
    float Flcating = 0;                              // amplitude of the trembling, or height of the arc
    std::int32_t points = 6;                         // of an arc

    void Step() override {
        auto* line = GetNode()->Get<engine::FlatLine>();
        // With a single target, type picks the arc or the trembling line. Without one, only normal
        // draws through targets; a projectile leaves the line's points as they were.
        if (line && (target || type == lineTyle::normal)) line->SetPoints(target ? ToTarget(target->GetPosition()) : Through(targets));
    }
    // Static, so that LineOption can use it too. Nodes that are gone are left out, and the line
    // then joins their neighbours directly.
    static std::vector<engine::Vec3> Through(const std::vector<engine::Ref<engine::Node>>& nodes) {
        std::vector<engine::Vec3> way;
        for (const auto& node : nodes)
            if (node) way.push_back(node->GetPosition());
        return way;
    }

    FIELDS_AFTER(engine::Behaviour, type, target, targets, Flcating, points);

private:
    std::vector<engine::Vec3> ToTarget(engine::Vec3 to) const {
        const engine::Vec3 from = GetNode()->GetPosition();
        std::vector<engine::Vec3> way;
        if (type == lineTyle::projectile) {
            for (std::int32_t i = 0; i < points; ++i) {
                const float t = float(i) / float(points);
                // The height 4 * (t - t * t) is 0 at the start and 1 halfway. With 6 points, i = 3
                // gives t = 0.5, so the arc peaks Flcating above the straight path.
                way.push_back(from + (to - from) * t + engine::Vec3{0, 4 * Flcating * (t - t * t), 0});
            }
            return way;
        }
        way.push_back(from);
        // New random offsets on each step make the four inner points tremble in x and y, while
        // both ends stay on their nodes.
        for (int i = 1; i < 5; ++i)
            way.push_back(from + (to - from) * (float(i) / 6) +
                          engine::Vec3{engine::RandomReal(-Flcating, Flcating), engine::RandomReal(-Flcating, Flcating), 0});
        way.push_back(to);
        return way;
    }
};

class LineOption : public engine::Behaviour {
public:
    struct LineLink {
        engine::OptionalRef<engine::FlatLine> linerender;
        bool isActive = false;
        std::vector<engine::Ref<engine::Node>> targets;
        FIELDS(linerender, isActive, targets);
    };
    LineLink link;

    // While isActive is false the line isn't touched, so it keeps the points it was last given.
    void Step() override {
        if (link.isActive && link.linerender) link.linerender->SetPoints(Line_linker::Through(link.targets));
    }
    FIELDS_AFTER(engine::Behaviour, link);
};
