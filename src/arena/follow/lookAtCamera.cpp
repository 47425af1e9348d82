#include "arena/follow/lookAtCamera.h"

#include "arena/camera/CameraView.h"

void lookAtCamera::Step() {
    if (!camera && isFindMainCamera) camera = engine::Camera::Main();
    const CameraView* arena = camera ? nullptr : CameraView::instance();
    if (const engine::Camera* seenBy = arena ? arena->CameraActing() : camera.Get()) GetNode()->LookAt(seenBy->GetNode()->GetPosition());
}
