#include "engine/Engine.h"

#include "engine/Template.h"
#include "engine/draw/Drawing.h"
#include "engine/motion/Mover.h"
#include "engine/sound/SoundSource.h"

namespace engine {

void StartEngine() {
    AddTemplateLoader();
    StartDrawing();
    StartMotion();
    StartSound();
}

}  // namespace engine
