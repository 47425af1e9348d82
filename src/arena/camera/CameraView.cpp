#include "arena/camera/CameraView.h"

#include "engine/Scene.h"
#include "foundation/settings/SettingTools.h"

CameraView* CameraView::instance() {
    static engine::Ref<CameraView> present;
    if (!present) present = engine::FindFirst<CameraView>();
    return present.Get();
}

void CameraView::OnSheckCamera() {
    const std::size_t setting = std::size_t(SettingTools::GameController::ShackVolume());
    const float strength = setting < volumes.size() ? volumes[setting] : 0;
    if (!SheckCamera) return;
    SheckCamera->SetVolume(strength);
    SheckCamera->OnSheck();
}
