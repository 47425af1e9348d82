/*
 * Runs a small test scene wherever isJunked is set and tools are allowed. Start() logs a formula
 * before and after its trip through JSON, then puts the default hero on the stage and opens the
 * wardrobe for it; Step() lets two keys set the speed of time.
 */
#include "devconsole/Junk.h"

#include "devconsole/DebugInput.h"
#include "devconsole/EditorCharacterCostume.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/input/Input.h"
#include "engine/widgets/TextEntry.h"
#include "foundation/formula/Formula.h"
#include "gamedata/heroes/CharacterData.h"

Junk* Junk::j() { return engine::FindFirst<Junk>(); }

// Checks that a formula survives the way to JSON and back.
void Junk::Start() {
    if (!isJunked || !DebugInput::IsAllowed()) return;
    Service::Formula formula("a", 789);
    formula.AddFormula("b", "toy");
    const std::string json = formula.PassToJson(true);
    const Service::Formula back = Service::Formula::JsonToFormula(json);
    // Nothing is compared in code: read the log, which should show the same JSON twice, then 789
    // and toy.
    for (const std::string& line : {json, back.PassToJson(true), std::to_string(back["a"].ValueInt()), back["b"].Text})
        engine::LogInfo(line);
    // Without a stage no hero is looked up and no wardrobe opens.
    if (const Character::CharacterData* hero = stage ? Character::CharacterData::GetDefaultCharacter() : nullptr)
        if (AvatarObj* avatar = AvatarObj::Create(hero->ID, stage.Get())) EditorCharacterCostume::Open(*avatar);
}

void Junk::Step() {
    if (!isJunked || !DebugInput::IsAllowed() || engine::TextEntry::Selected()) return;
    if (engine::IsKeyPressed(engine::Key::t)) engine::SetSpeed(1);
    if (engine::IsKeyPressed(engine::Key::y)) engine::SetSpeed(0);
}
