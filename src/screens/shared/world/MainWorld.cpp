/*
 * Keeps one island and moves it between views. A view method records the state and steers the
 * animator by flags or a named clip; a callback runs when the animation reports its marker or, for
 * the forced return, straight away. The camera and the blurred picture take turns, which OpenBlur
 * arranges. Its static helpers go through instand and do nothing without an island.
 */
#include "screens/shared/world/MainWorld.h"

#include "engine/Template.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"

MainWorld* MainWorld::Open() {
    OnClose();
    const auto* found = engine::Load<engine::Template>(source);
    engine::Node* made = found ? Service::GameObj::Created(found->GetRoot()) : nullptr;
    // Assigned on failure too, so instand doesn't keep pointing to the island that was just
    // destroyed.
    instand = made ? made->Get<MainWorld>() : nullptr;
    if (instand) instand->Init();
    return instand.Get();
}
void MainWorld::OnClose() {
    if (instand) engine::Destroy(instand->GetNode());
}

void MainWorld::Init() {
    // The blur moves from the island to the root of the screen. It is then no longer a child of
    // the island, which is why Removed has to destroy it separately.
    if (const engine::Root* root = engine::Root::Get()) background.blur->SetParent(root->GetNode(), false);
    if (!isSetViewSize) return;
    // The first entry for the screen's ratio counts; without one the camera keeps its field of
    // view.
    const auto fitting = std::ranges::find(ViewSizes, ScreenSystem::Ratio::GetRatio(), &ViewSize::Type);
    if (fitting != ViewSizes.end()) maincam->fieldOfView = fitting->size;
}
void MainWorld::Removed() { engine::Destroy(background.blur); }

void MainWorld::BackgroundObject::OpenBlur(bool isActive, BlurImg blurtype) {
    if (!instand) return;
    BackgroundObject& own = instand->background;
    // The camera comes on before the picture goes, and below it goes off after the picture has
    // come, so there is no step with neither of them.
    if (!isActive) instand->Display(true);
    if (own.blur) own.blur->SetActive(isActive);
    // The pictures must stand in the order of BlurImg, as waitingroom shows blurImgs[1]. When
    // closing, all go off and blurtype doesn't matter.
    for (std::size_t i = 0; i < own.blurImgs.size(); ++i)
        if (own.blurImgs[i]) own.blurImgs[i]->SetActive(isActive && i == std::size_t(blurtype));
    if (isActive) instand->Display(false);
    if (instand->ParallaxRoots.empty()) return;
    // The menu's parallax rests while the picture is up, and starts from 0 after a switch either
    // way.
    instand->ParallaxRoots.front()->isParallax = !isActive;
    instand->ParallaxRoots.front()->setProgress(0);
}

// The active picture is itself the record that the blur is on. Null makes BlurredIsland fall back
// to a live backdrop.
engine::Texture* MainWorld::BackgroundObject::Blurred() {
    if (!instand) return nullptr;
    for (const auto& image : instand->background.blurImgs)
        if (image && image->IsActive()) return image->Get<engine::Image>()->texture.Get();
    return nullptr;
}

// ---- views

void MainWorld::SetFlags(bool isWaitingRoom, bool isCharacter, bool isPreparing) {
    anim->SetFlag("waitingroom", isWaitingRoom);
    anim->SetFlag("character", isCharacter);
    anim->SetFlag("preparing", isPreparing);
}
void MainWorld::WaitFor(std::string_view marker, Finish finish) {
    // Clears the marker even when no new callback follows, so an older one doesn't answer this
    // request.
    animCallback->FunctionCalling.Des(marker);
    if (finish) animCallback->FunctionCalling.Add(marker, true, std::move(finish));
}

void MainWorld::OnStartWorld(Finish finish) {
    worldState = WorldState::StartWorld;
    SetFlags(false, false, false);
    anim->speed = 1;
    anim->Play("startwelcome");
    BackgroundObject::OpenBlur(false, BackgroundObject::BlurImg::mainmenu);
    WaitFor("startworld", std::move(finish));
}
void MainWorld::OnMainMenu(Finish finish) {
    worldState = WorldState::Main;
    anim->speed = speedOnOnMainMenu;
    SetFlags(false, false, false);
    BackgroundObject::OpenBlur(false, BackgroundObject::BlurImg::mainmenu);
    Sound::Play(Sound::Playlist().sfx_onChangeState);
    WaitFor("mainmenu", std::move(finish));
}
void MainWorld::OnForceToMainMenu(const Finish& finish) {
    worldState = WorldState::Main;
    anim->speed = speedOnForceToMainMenu;
    SetFlags(false, false, false);
    anim->Play("gotoforceback");
    Sound::Play(Sound::Playlist().sfx_onChangeState);
    // No marker is awaited here: the callback runs before this method returns.
    if (finish) finish();
}
void MainWorld::OnWaittingRoom(Finish finish) {
    worldState = WorldState::WaitingRoom;
    anim->Play("gotowaitingroom");
    anim->speed = speedOnWaittingRoom;
    SetFlags(true, false, false);
    Sound::Play(Sound::Playlist().sfx_onChangeState);
    WaitFor("waitingroom", std::move(finish));
}
void MainWorld::OnCharacter(Finish finish) {
    worldState = WorldState::Character;
    anim->speed = speedOnCharacter;
    // Changes this one flag; SetFlags would overwrite waitingroom and preparing as well.
    anim->SetFlag("character", true);
    Sound::Play(Sound::Playlist().sfx_onChangeState);
    WaitFor("character", std::move(finish));
}
// Takes no callback, as there is no arrival to wait for: the waiting room's picture covers the
// island at once. The animator keeps the speed of the view before.
void MainWorld::OnPreparing() {
    worldState = WorldState::Preparing;
    anim->Play("preparing");
    SetFlags(true, false, true);
    BackgroundObject::OpenBlur(true, BackgroundObject::BlurImg::waitingroom);
}
