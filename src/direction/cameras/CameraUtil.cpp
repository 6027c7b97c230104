#include "CameraUtil.h"

#include "engine/NotBuilt.h"

void CameraUtil::SetEffectBlurEnabled(bool /*enabled*/) {
    NOT_BUILT("CameraUtil::SetEffectBlurEnabled");
}

void CameraUtil::RenderingEnabled(RendererDisableFlag /*flag*/, bool /*enable*/) {
    NOT_BUILT("CameraUtil::RenderingEnabled");
}
