/*
 * Draws models one after another on a single thread, for callers on any number of others. Take
 * puts an order into the queue and waits for its future; Work fetches the orders in turn, lets the
 * Set draw them and answers through the promise with a picture or an exception. The Set is used on
 * that thread alone and is kept between pictures, so each shot has to set anew all that differs
 * between models. The mutex guards only the queue.
 */
#include "builder/icons/IconStudio.h"

#include <stdexcept>

#include "engine/Scene.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Window.h"
#include "engine/motion/Pose.h"

namespace builder {
namespace {

using namespace engine;

constexpr float margin = 1.16f;  // of the picture around the model

// The set: one camera, and a node for the model.
class Set {
public:
    Set() {
        if (!OpenPicture(8, 8)) throw std::runtime_error("pictures of models cannot be taken on this machine");
        SetQuality(2);
        camera = CreateNode("camera")->Add<Camera>();
        camera->GetNode()->SetPosition({0, 0, -10});
        camera->isOrthographic = true;
        camera->near = 1;
        camera->far = 30;
        // Transparent, because InkIcon finds the shape by its alpha.
        camera->background = {0, 0, 0, 0};
        camera->castsShadows = false;
        camera->SetTarget(&target);
        camera->surroundings = Surroundings{.sun = {-0.45f, 0.75f, -0.75f},
                                            .sunLight = {1.9f, 1.68f, 1.36f},
                                            .skyLight = {0.66f, 0.78f, 1},
                                            .hazeFrom = 100,
                                            .hazeDepth = 100};
        figure = CreateNode("model")->Add<Figure>();
        figure->castsShadow = false;
    }

    Pixels Take(const IconShot& shot) {
        Mesh mesh(MeshData::Read(shot.mesh));
        figure->mesh = &mesh;
        figure->seat = shot.seat;
        figure->SetPose({});
        Node& node = *figure->GetNode();
        if (!shot.clip.empty()) {
            const Clip clip(ClipData::Read(shot.clip));
            Pose pose;
            pose.Add(clip, 0.3f, 1);
            pose.Show(node);
        }
        node.ResetPlace();
        // The rotation has to be set before fitting, since both ways of fitting measure the turned
        // model through ToWorld.
        node.SetLocalRotation(Quat::About({0, 0, 1}, shot.roll) * Quat::About({1, 0, 0}, -shot.pitch) *
                              Quat::About({0, 1, 0}, 180 - shot.yaw));
        shot.isPortrait ? FitFace(mesh.data) : Fit(mesh.data, shot.foot);
        camera->DrawNow();
        return {target.GetWidth(), target.GetHeight(), target.GetPixels()};
    }

private:
    // Low heads show more of the chest, so that there is no empty space above them. Long or wide ears enlarge the view.
    void FitFace(const MeshData& mesh) {
        // With a top of 1.4 and narrow ears, half is (1.4 + 0.05 - 0.40) / 2 = 0.525 and bottom
        // 1.45 - 1.05 = 0.40, so the view ends just above the head. For small heads half stays at
        // 0.46, which gives faces the same scale.
        constexpr float usual = 0.46f, most = 0.58f, lowest = 0.29f, highest = 0.40f, gap = 0.05f, shoulders = 0.66f;
        float top = 0, wide = 0;
        for (const MeshVertex& v : mesh.vertices) {
            top = std::max(top, v.position.y);
            // Only what is above the shoulders counts, so that arms held out don't enlarge the
            // view.
            if (v.position.y > shoulders) wide = std::max(wide, std::abs(figure->GetNode()->ToWorld(v.position).x));
        }
        const float half = std::clamp(std::max(wide + gap, (top + gap - highest) / 2), usual, most);
        const float bottom = std::clamp(top + gap - 2 * half, lowest, highest);
        figure->GetNode()->SetPosition({0, -(bottom + half), 0});
        camera->size = half;
    }

    void Fit(const MeshData& mesh, float foot) {
        Node& node = *figure->GetNode();
        // The box starts inside out, so that low.x > high.x below tells that no vertex was
        // counted.
        Vec3 low{1e9f, 1e9f, 1e9f}, high = -low;
        for (const MeshVertex& v : mesh.vertices) {
            if (v.position.y < foot) continue;
            const Vec3 p = node.ToWorld(v.position);
            low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
        }
        if (low.x > high.x) return Fit(mesh, -1e9f);  // the whole model is below the foot
        // Moving by the negative centre puts the box in the middle only if the node stood at the
        // origin while it was measured; Take resets its place for this.
        node.SetPosition((low + high) * -0.5f);
        // A box 0.8 wide and 1.2 high gives 0.6 * 1.16 = 0.696. The lower limit keeps the view
        // from shrinking to nothing.
        camera->size = std::max(std::max(high.x - low.x, high.y - low.y) / 2, 0.01f) * margin;
    }

    Camera* camera;
    Figure* figure;
    RenderTarget target{IconStudio::size, IconStudio::size};
};

}  // namespace

// Work may start before this constructor returns. It finds the mutex, the condition and the queue
// ready, because the thread is declared after them.
IconStudio::IconStudio() : thread([this](std::stop_token stop) { Work(stop); }) {}
IconStudio::~IconStudio() = default;

Pixels IconStudio::Take(IconShot shot) {
    std::future<Pixels> picture;
    {
        const std::scoped_lock lock(mutex);
        orders.push_back({std::move(shot), {}});
        // The future has to be fetched under the lock: once it is released, Work may already have
        // moved the order out of the queue.
        picture = orders.back().picture.get_future();
    }
    changed.notify_one();
    // Blocks until the order is done, and throws here what was thrown on the other thread.
    return picture.get();
}

void IconStudio::Work(std::stop_token stop) {
    std::unique_ptr<Set> set;  // made for the first picture, on this thread
    while (true) {
        std::unique_lock lock(mutex);
        // After a request to stop, the wait still returns true while orders are left, so the queue
        // is finished before the loop ends and no caller is left waiting.
        if (!changed.wait(lock, stop, [this] { return !orders.empty(); })) break;
        Order order = std::move(orders.front());
        orders.pop_front();
        // Drawing happens without the lock, so that other jobs can add orders meanwhile.
        lock.unlock();
        try {
            // If the Set can't be made, the pointer stays empty: this order gets the exception,
            // and the next one tries again.
            if (!set) set = std::make_unique<Set>();
            order.picture.set_value(set->Take(order.shot));
        } catch (...) {
            order.picture.set_exception(std::current_exception());
        }
    }
    CloseWindow();
}

}  // namespace builder
