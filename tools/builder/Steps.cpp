/*
 * Puts together the list of steps, with new objects on each call that belong to the returned
 * vector. They are held as Step, whose virtual destructor lets them be deleted through that type.
 * A place in this list says nothing about the round: a step names its own in When, as CostumesStep
 * and PackagesStep do.
 */
#include "builder/PackagesStep.h"
#include "builder/PlainFilesStep.h"
#include "builder/Step.h"
#include "builder/costumes/CostumesStep.h"
#include "builder/icons/IconsStep.h"
#include "builder/model/ModelsStep.h"
#include "builder/motion/MotionStep.h"
#include "builder/pictures/PicturesStep.h"
#include "builder/shapes/ShapesStep.h"
#include "builder/sound/SoundsStep.h"
#include "builder/tables/TablesStep.h"

namespace builder {

std::vector<std::unique_ptr<Step>> AllSteps() {
    std::vector<std::unique_ptr<Step>> steps;
    steps.push_back(std::make_unique<ModelsStep>());
    steps.push_back(std::make_unique<IconsStep>());
    steps.push_back(std::make_unique<PlainFilesStep>());
    steps.push_back(std::make_unique<ShapesStep>());
    steps.push_back(std::make_unique<MotionStep>());
    steps.push_back(std::make_unique<SoundsStep>());
    steps.push_back(std::make_unique<TablesStep>());
    steps.push_back(std::make_unique<CostumesStep>());
    steps.push_back(std::make_unique<PicturesStep>());
    steps.push_back(std::make_unique<PackagesStep>());
    return steps;
}

}  // namespace builder
