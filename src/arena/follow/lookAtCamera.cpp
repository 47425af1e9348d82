/*
 * Chooses a camera in each frame and turns the node by it; without one the node stays as it is.
 */
#include "arena/follow/lookAtCamera.h"

#include "arena/camera/CameraView.h"

void lookAtCamera::Step() {
    // The main camera is kept once found, and looked for again only when the reference is empty.
    if (!camera && isFindMainCamera) camera = engine::Camera::Main();
    const CameraView* arena = camera ? nullptr : CameraView::instance();
    const engine::Camera* seenBy = arena ? arena->CameraActing() : camera.Get();
    if (!seenBy) return;
    // Takes only the camera's heading: angles of {50, 30, 0} give {0, 30, 0}.
    if (isLying) GetNode()->SetEuler({0, seenBy->GetNode()->GetEuler().y, 0});
    else GetNode()->LookAt(seenBy->GetNode()->GetPosition());
}
