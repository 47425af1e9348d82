/*
 * Marks the program as playing, then starts the template loader, drawing, motion, sound and the
 * toolkit, in this order; nothing here clears the mark.
 */
#include "engine/Engine.h"

#include "engine/Template.h"
#include "engine/draw/Drawing.h"
#include "engine/motion/Motion.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/Toolkit.h"

namespace engine {

namespace {
bool isPlaying = false;
}

bool IsPlaying() { return isPlaying; }

void StartEngine() {
    isPlaying = true;
    AddTemplateLoader();
    StartDrawing();
    StartMotion();
    StartSound();
    StartToolkit();
}

}  // namespace engine
