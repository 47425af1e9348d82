// Pose: what clips do together to the bones of a figure and to the nodes below one node. Clips mix by their weights;
// what none of them moves is left alone.
//
//     pose.Add(walk, 0.3f, 0.8f);      // clip, time, weight
//     pose.Add(hit, 0.1f, 0.2f);
//     pose.Show(node);                 // once in a frame
#pragma once
#include <array>
#include <map>

#include "engine/Node.h"
#include "engine/motion/Clip.h"

namespace engine {

class Figure;
class Mesh;

class Pose {
public:
    void Add(const Clip&, float time, float weight);
    void Show(Node& root);

private:
    static constexpr std::size_t channelCount = std::size_t(ClipChannel::count);
    struct Place {
        Vec3 position;
        Quat rotation;
        Vec3 scale;
        bool operator==(const Place&) const = default;
    };
    // A bone or a node. Clips move it from its rest; if other code has moved a node meanwhile, that is its new rest.
    struct Target {
        std::string name;
        int bone = -1;
        Ref<Node> node;
        std::uint32_t soughtIn = 0;  // version of the tree
        bool hasRest = false;
        Place rest, shown;
        std::array<float, channelCount> sums{}, weights{};

        bool Has(ClipChannel c) const { return weights[std::size_t(c)] > 0; }
        float Get(ClipChannel c, float rest) const;
        float GetSize(ClipChannel axis) const;
    };

    std::size_t FindTarget(const std::string& name);
    void FindTargets(Node& root);
    void ShowFigure();
    static void ShowNode(Target&);
    static void ShowLook(const Target&);

    std::vector<Target> targets;
    std::map<std::uint32_t, std::vector<std::size_t>> curves;  // the target of each curve, by the number of the clip
    Ref<Figure> figure;
    const Mesh* mesh = nullptr;  // that the bones were found in
};

}  // namespace engine
