/*
 * Applies one authored adjustment to its node if the build's device type matches: visibility
 * first, then the local transform where requested.
 */
#include "foundation/settings/PlatformDetect.h"

void PlatformDetect::OnAdjust(const Adjust& a) {
    if (a.Platform != ZarnikSetting::Instance().DeviceType || !a.root) return;
    a.root->SetActive(a.aEnable.isEnable);
    if (!a.aTransform.isTransform) return;
    a.root->SetLocalPosition(a.aTransform.position);
    a.root->SetLocalScale(a.aTransform.scale);
    a.root->SetLocalEuler(a.aTransform.rotate);
}
