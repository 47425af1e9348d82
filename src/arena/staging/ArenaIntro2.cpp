/*
 * Creates a named opening from its template, hangs the players' avatars in it and leads it to a
 * finish callback. Init starts the Play routine, which takes the screen, gathers the guests and
 * starts the first clips; from then on the clips' events reach Take and set off the further steps.
 * Meanwhile Step drops guests who left, eases the camera and enforces the time limit. Outside a
 * preview, each ending goes through OnStop to Close, which finds the running opening in instant,
 * returns what was borrowed and then runs the callback.
 */
#include "arena/staging/ArenaIntro2.h"

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "arena/figure/PlayerFigure.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/GameObjectiveData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace {

constexpr float backToArena = 3.5f;  // how fast the camera zooms when the board takes over

// The first intro with this name wins; null if there is none.
engine::Node* Original(std::string_view introID) {
    for (const StoreObject& intro : Store::Arena().pArenaIntros)
        if (engine::Node* root = intro.gameObject(); root && root->name == introID) return root;
    return nullptr;
}

}  // namespace

void ArenaIntro2::OnStart(const std::string& introID, std::function<void()> finish) {
    // An opening that still runs is closed first, so its callback runs before the new one is
    // created.
    OnStop();
    engine::Node* made = Service::GameObj::Created(Original(introID), Arena::Root());
    auto* intro = made ? made->Get<ArenaIntro2>() : nullptr;
    if (intro) return intro->Init(std::move(finish));
    // A template without this component can't play, so the copy is removed and the match goes on
    // at once.
    if (made) engine::Destroy(made);
    finish();
}

void ArenaIntro2::OnStop() {
    if (ArenaIntro2* intro = instant.Get()) intro->Close();
}

void ArenaIntro2::Start() {
    if (test.isTest) Init({});
}

void ArenaIntro2::Init(std::function<void()> finish) {
    instant = this;
    onfinish = std::move(finish);
    begun = engine::RealTime();
    // OnStop reaches this object through instant, and Close runs onfinish, so both must be set
    // before this exit.
    if (GameSetting::setting().isIgnoreArenaIntro) return OnStop();
    engine::Stop(corotine);
    corotine = Run(Play());
}

// ---- What happens ----

engine::Routine ArenaIntro2::Play() {
    TakeScreen();
    BuildGoals();
    ShowPlaces(false);
    Sound::Play(isRushjump ? sound.sfx_charge : sound.bgm_intro);
    Sound::Play(isRushjump ? sound.sfx_midFall : sound.sfx_startWind);
    Invite();
    GenDrops();
    anim->SetFlag("loadfinish", false);
    co_await engine::Seconds(time.time_start_jump);

    ShowPlaces(true);
    // Clip events are received from here on, before the clips that send them are started below.
    animcallback->CallbackState = [this](const std::string& event) { Take(event); };
    EachAvatar([this](AvatarObj& a) { a.animation->OnFly(isRushjump); });
    if (isRushjump) {
        Sound::Play(sound.sfx_endWind);
        anim->SetFlag("loadfinish", true);
        anim->Play("intro_dropping");
        co_await engine::Seconds(1.5);
        ShowGoals();
    } else {
        anim->Play("intro_coming");
        // Without a hold time "loadfinish" stays false and the routine ends here; the rest is up
        // to the clips' events.
        if (time.time_wait_hold <= 0) co_return;
        co_await engine::Seconds(time.time_wait_hold);
        anim->SetFlag("loadfinish", true);
    }
}

void ArenaIntro2::Take(const std::string& event) {
    if (event == "change-post") {
        const CameraView* view = CameraView::instance();
        // This is a target that Step approaches, not a jump: a field of view of 60 with a nearness
        // of 0.8 gives 48.
        field = eye->fieldOfView * (view ? view->GetNearness() : 1);  // closer to a small island, as in the match
        if (view) GetNode()->SetLocalRotation(view->GetNode()->GetLocalRotation());  // and from the same side
        EachDrop([](auto& d) { d.onFly(); });
    } else if (event == "readycharge") {
        Sound::Play(sound.sfx_endWind);
    } else if (event == "jump-drop") {
        Sound::Play(sound.sfx_midFall);
        anim->Play("intro_dropping");
        EachDrop([](auto& d) { d.onReadyFly(); });
    } else if (event == "jump-star") {
        EachAvatar([](AvatarObj& a) { a.animation->OnFly(true); });
    } else if (event == "jump-stay") {
        ShowGoals();
    } else if (event == "onstart-hide") {
        EachDrop([](auto& d) { d.onDig(); });
    } else if (event == "onend-hide") {
        EachDrop([](auto& d) { d.onHide(); });
    } else if (event == "ready") {
        EachDrop([](auto& d) { d.onHideFinish(); });
        if (animInterface) animInterface->Play("intro_interface_ready");
        Sound::Play(Sound::Playlist().sfx_readyGo);
    } else if (event == "shoot") {
        Sound::Play(sound.sfx_shoot);
    } else if (event == "charge") {
        Sound::Play(sound.sfx_charge);
    } else if (event == "final-finish") {
        OnStop();
    }
}

// ---- Who takes part ----

void ArenaIntro2::Invite() {
    guests.clear();
    if (test.isTest) {
        // A negative count is raised to 0 before the conversion to an unsigned type, where -1
        // would become a huge number and let all heroes in.
        for (std::size_t i = 0; i < std::min(test.heroes.size(), std::size_t(std::max(test.PlayerCountTest, 0))); ++i)
            if (AvatarObj* hero = AvatarObj::Create(test.heroes[i], GetNode())) {
                hero->Init();
                AvatarSetupToJump(*hero, nullptr);
            }
        return;
    }
    std::vector<PlayingData*> players = PlayingData::Ready();
    // Slots are filled in this order, so the local player gets the first place; the others keep
    // their order among themselves.
    std::ranges::stable_partition(players, [](const PlayingData* p) { return p->isSelf(); });
    for (PlayingData* player : players) {
        if (const CharacterFigure* figure = PlayerFigure::FigureOf(player->character())) AvatarSetupToJump(*figure->avatar, player);
    }
}

// The number of guests so far is the next free slot. Once all places are taken, further avatars
// are left alone and stay on their figures. What is changed here on cloth and animation is undone
// by GiveBack, so a change to one needs a look at the other.
void ArenaIntro2::AvatarSetupToJump(AvatarObj& avatar, PlayingData* player) {
    if (guests.size() >= tPlayers.size()) return;
    ClothCharacter::DisableAllCloth(*avatar.body);
    avatar.GetNode()->SetParent(tPlayers[guests.size()].Get(), false);
    avatar.GetNode()->SetActive(true);
    avatar.animation->OnFly(true);
    guests.push_back({.player = player, .avatar = &avatar, .block = player ? player->stateData->Block() : nullptr, .drop = {}});
}

void ArenaIntro2::GenDrops() {
    for (std::size_t slot = 0; slot < guests.size(); ++slot) {
        engine::Node* made = pDrop ? Service::GameObj::Created(pDrop->GetRoot(), drops.Get()) : nullptr;
        auto* drop = made ? made->Get<PrachuteDroping>() : nullptr;
        if (!drop) continue;
        BlockObj* block = guests[slot].block.Get();
        // Without a block, as in a preview, the drops stand in a row two units apart: slots 0, 1
        // and 2 get x = -5, -3 and -1.
        made->SetPosition(block ? Arena::Place(*block)->GetPosition() : engine::Vec3{float(slot) * 2 - 5, 0, 0});
        drop->init(*guests[slot].avatar, std::int32_t(slot), block, *this);
        made->SetActive(false);
        guests[slot].drop = drop;
    }
}

// Counterpart of AvatarSetupToJump, used both for one player who leaves and for all guests at the
// end.
void ArenaIntro2::GiveBack(AvatarObj& avatar) {
    avatar.Ready();
    avatar.animation->OnFly(false);
    ClothCharacter::UndisableAllCloth(*avatar.body);
}

// Removes the avatars of players who left. Their figures have no place on the board yet, so they are invisible there too.
void ArenaIntro2::DismissWhoLeft() {
    // The predicate also does the cleaning up. That works because std::erase_if calls it once for
    // each guest. Guests without a player, as in a preview, stay.
    std::erase_if(guests, [](const Guest& guest) {
        if (!guest.player || guest.player->isReady()) return false;
        if (guest.avatar) GiveBack(*guest.avatar);
        if (guest.drop) engine::Destroy(guest.drop->GetNode());
        return true;
    });
}

void ArenaIntro2::ShowPlaces(bool isShown) {
    for (const auto& place : tPlayers) place->SetActive(isShown);
}

// ---- The goals of the mode ----

void ArenaIntro2::BuildGoals() {
    if (t_interface) t_interface->SetActive(engine::Root::Get() != nullptr);
    if (interfacearena.ready) interfacearena.ready->text = LanguageTools::LoadName("intro_ready");
    const PlayModeData* mode = PlayModeData::CurrentPlayModeData();
    if (!interfacearena.bar || !interfacearena.grid || !mode) return;
    // The bar is the pattern for the rows: it stays hidden itself, and each copy is switched on
    // after it is filled.
    interfacearena.bar->SetActive(false);
    for (const GameObjectiveData* goal : mode->GameObjectiveDatas()) {
        engine::Node* row = Service::GameObj::Created(interfacearena.bar.Get(), interfacearena.grid->GetNode());
        if (auto* icon = row->GetBelow<engine::Image>(true)) icon->texture = goal->Icon;
        if (auto* content = row->GetBelow<engine::Label>(true)) content->text = LanguageTools::LoadName(goal->LanguageKey);
        row->SetActive(true);
        goals.emplace_back(row);
    }
    // The grid is laid out while the rows are active; afterwards they are hidden until ShowGoals
    // reveals them one by one.
    interfacearena.grid->LayOut();
    for (const auto& row : goals) row->SetActive(false);
}

void ArenaIntro2::ShowGoals() {
    if (animInterface) animInterface->Play("intro_interface_objective");
    // With the default duration the rows appear after 0, 0.5 and 1 second, and so on. The grid
    // needs no check, since BuildGoals adds rows only if it exists. Each timer holds its own
    // reference and tests it, as the row may be gone by then.
    for (std::size_t i = 0; i < goals.size(); ++i)
        Service::Timmer::Wait(interfacearena.duration * float(i), interfacearena.grid->GetNode(), [row = goals[i]] {
            if (row) row->SetActive(true);
        });
}

// ---- Screen and camera ----

void ArenaIntro2::TakeScreen() {
    if (t_interface && engine::Root::Get()) t_interface->SetParent(engine::Root::Get()->GetNode(), false);
    MatchView::Get().console->EnableUIConsole(false);
    if (CameraView* view = CameraView::instance()) view->CameraActing(eye.Get());
}

// The arena's camera continues from this one's view.
void ArenaIntro2::GiveScreenBack() {
    MatchView::Get().console->CloseQuestions(false);
    MatchView::Get().console->EnableUIConsole(true);
    CameraView* view = CameraView::instance();
    if (!view) return;
    // The order matters: the arena's camera is released first, then takes over position, rotation
    // and field of view, and only then starts to zoom to the main view. If this opening's camera
    // isn't running, the arena's camera keeps its own view.
    engine::Camera& arena = *view->zoom->cam;
    view->CameraActing(nullptr);
    view->FadeVignetteIn();
    if (!eye || !eye->IsRunning()) return;
    arena.GetNode()->SetPosition(eye->GetNode()->GetPosition());
    arena.GetNode()->SetRotation(eye->GetNode()->GetRotation());
    arena.fieldOfView = eye->fieldOfView;
    view->SetView(CameraView::ViewType::main, backToArena);
}

void ArenaIntro2::Step() {
    // Measured in real time, so the speed of the game doesn't move the limit. Previews may run as
    // long as they like.
    if (!test.isTest && instant.Get() == this && engine::RealTime() - begun > longest) {
        engine::LogWarning("the opening " + GetNode()->name + " doesn't end by itself");
        return OnStop();
    }
    DismissWhoLeft();
    constexpr float nearer = 1.2f;  // share of the way in a second
    // Covers a share of the remaining way, so it slows down near the target: at a step of 0.02 s
    // the share is 0.024, and from 60 towards 48 the first step is 0.288. The clamp keeps a very
    // long frame from overshooting. A field of 0 means that no "change-post" has come yet.
    if (field > 0) eye->fieldOfView = engine::Mix(eye->fieldOfView, field, engine::Clamp01(engine::GameStep() * nearer));
    FollowPointer();
}

void ArenaIntro2::FollowPointer() {
    if (!rotateSetting.isActive || !t_cameraRotate) return;
    // Maps the screen to -1 to 1 with 0 in the middle: 1440 on a width of 1920 gives 0.5. A
    // pointer outside the window counts as being at the edge.
    const auto share = [](float pointer, int side) { return std::clamp(pointer / (float(side) / 2) - 1, -1.f, 1.f); };
    const engine::Vec2 pointer = engine::GetPointer();
    const float step = engine::Clamp01(engine::GameStep() * rotateSetting.progressforcetime);
    xp = engine::Mix(xp, share(pointer.x, engine::GetScreenWidth()), step);
    yp = engine::Mix(yp, share(pointer.y, engine::GetScreenHeight()), step);
    // The limits are stored with the highest first, so entry 1 is the lower bound and must not
    // exceed entry 0; at() throws if one is missing. With the defaults, a full yp of 1 asks for 4
    // degrees and gets 3.
    const auto turn = [&](float by, const std::vector<float>& most) {
        return std::clamp(by * rotateSetting.forceRotate, most.at(1), most.at(0));
    };
    t_cameraRotate->SetLocalEuler({turn(yp, rotateSetting.max_x), turn(xp, rotateSetting.max_y), 0});
}

// ---- The end ----

void ArenaIntro2::Close() {
    if (test.isTest) return;
    // Cleared first, so that a further OnStop during the cleanup or from the callback finds
    // nothing to close.
    instant = nullptr;
    GiveScreenBack();
    EachAvatar(GiveBack);
    guests.clear();
    engine::Destroy(GetNode());
    // Runs last, when screen and avatars are back, and is taken out of the member so that it can't
    // run twice.
    if (const auto finish = std::exchange(onfinish, {})) finish();
}

void ArenaIntro2::Removed() {
    // TakeScreen may have moved the interface under the screen's root, where it no longer goes
    // away together with this node.
    if (t_interface) engine::Destroy(t_interface.Get());
}
