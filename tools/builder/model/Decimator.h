// Removes the points that contribute least to the shape of a surface. Borders between colours stay as curves, and
// joints keep more points, so that they bend well.
#pragma once
#include <functional>
#include <queue>

#include "builder/model/Surface.h"

namespace builder {

// How far a place is from a set of planes, squared and weighted by their area.
class Quadric {
public:
    void AddPlane(Vec3 normal, Vec3 on, double weight);
    void Add(const Quadric& o) {
        for (int i = 0; i < 10; ++i) q[i] += o.q[i];
    }
    double At(Vec3 p) const;
    bool FindBest(Vec3& p) const;  // false when all points of a line or plane are equally good

private:
    double q[10] = {};
};

class Decimator {
public:
    using BonesAt = std::function<BoneShare(Vec3)>;  // none for models without a skeleton
    Decimator(Surface surface, BonesAt bonesAt, float sliver);

    // Goes on until the next point would cost more than this length. May be called again with a larger one.
    void Simplify(double error);
    Surface Result() const;

private:
    struct Point {
        Vec3 at;
        Quadric planes;
        double area = 0;
        BoneShare bones;
        std::vector<int> faces;
        std::vector<int> border;  // the points that a border leads to from here
        int changes = 0;
        bool isGone = false;
        bool IsCorner() const { return !border.empty() && border.size() != 2; }
    };
    struct Collapse {
        double cost;
        int a, b, changesA, changesB;
        Vec3 to;
        bool operator<(const Collapse& o) const { return cost > o.cost; }
    };

    void AddBorder(int a, int b, int face);
    void Consider(int a, int b);
    bool FindTarget(const Point& a, const Point& b, int bIndex, const Quadric& planes, Vec3& to) const;
    bool IsSound(const Collapse&) const;
    bool KeepsFaces(int moved, int other, Vec3 to) const;
    void Carry(const Collapse&);
    std::vector<int> Around(int point) const;

    Surface surface;
    BonesAt bonesAt;
    float sliver;
    std::vector<Point> points;
    std::vector<char> isFaceGone;
    int facesLeft = 0;
    std::priority_queue<Collapse> queue;
};

}  // namespace builder
