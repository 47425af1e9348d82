#include "arena/Arena.h"

#include "arena/camera/CameraView.h"

void Arena::SheckCamera() {
    if (CameraView* view = CameraView::instance()) view->OnSheckCamera();
}
