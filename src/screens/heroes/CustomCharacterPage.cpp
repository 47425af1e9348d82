/*
 * Runs the page of one hero. OpenPage stores the request in diract, OnInit takes the hero from it,
 * and SeleteCharacter either refreshes the page or rebuilds it for another hero. Both ways go
 * through ShowFacts, which looks the hero up in the player's record and fills labels, buttons and
 * the resource bar; the preview of the hero is updated after that. Expand keeps at most one of the
 * ability and costume panels open. Purchases, rentals and upgrades come back through callbacks
 * that redraw whichever hero is shown by then.
 */
#include "screens/heroes/CustomCharacterPage.h"

#include "engine/Time.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "match/player/OwnLoadout.h"
#include "player/UserModel.h"
#include "player/api/BucketShop.h"
#include "player/save/NewBadges.h"
#include "player/tools/AllTools.h"
#include "player/views/PlayerEntity.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/menu/Playzone.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/rewards/InfoRewardContent.h"
#include "ui/popups/PopupPage.h"

using GameResource::ResourceType;

namespace {

// Holds 0 for folded and 1 for open; a player without the key sees the details open.
const std::string openSetting = "uiattibuteDisplay";
// In shares of the whole bar: at 2 an empty bar fills in half a second.
constexpr float staminaPerSecond = 2;
constexpr float roomForEars = 23;  // degrees

std::string Written(std::int32_t amount) { return function_string::WithGroups(amount); }

// Shows one thing that the hero wears or can do. Holding it explains it.
void ShowThing(Obj& cell, engine::Texture* icon, const std::string& name, std::string_view kind) {
    cell.GetNode()->SetActive(true);
    cell.icon->texture = icon;
    InfoRewardContent::ExplainHeld(*cell.GetNode(), name + '\n' + LanguageTools::LoadName(kind));
}

}  // namespace

CustomCharacterPage* CustomCharacterPage::OpenPage(Diract direction) {
    CustomCharacterPage* page = Screen::OpenAnew();
    // OnInit reads diract, so the request has to be stored before it runs.
    if (page) page->diract = std::move(direction);
    return page;
}

void CustomCharacterPage::OnInit() {
    // Without a hero in the request the player's default one is shown; if there is no user either,
    // the page closes at once.
    if (!diract.characterData && Owner::User) diract.characterData = Owner::User->PlayerEntity->CharacterDefault().CharacterData();
    if (!diract.characterData) return onClose();
    // FoldEquipmentDetail also writes the setting back, so the key exists after the first opening.
    FoldEquipmentDetail(PlayerConfigs::isHasKey(openSetting) && PlayerConfigs::GetInt(openSetting) == 0);
    SeleteCharacter(*diract.characterData);
    // Comes after SeleteCharacter, because the costume panel builds its list from the hero that is
    // set there.
    if (diract.diractType == DiractType::costume && diract.uCostume)
        OnExpandCostume(diract.uCostume.CostumeData()->CostumeType, diract.uCostume.CostumeData());
}

// ---- who is shown

CustomCharacterPage::UserCharacter CustomCharacterPage::ucharacter() const {
    return m_characterData && Owner::Tools() ? Owner::Tools()->Character->FindUserCharacterAndRent(m_characterData->ID) : UserCharacter();
}
bool CustomCharacterPage::isHaveCharacter() const {
    return m_characterData && Owner::Tools() && Owner::Tools()->Character->IsHaveUserCharacter(m_characterData->ID);
}

void CustomCharacterPage::SeleteCharacter(const Hero& hero) {
    Sound::Play(Sound::Playlist().sfx_onChangeState);
    // The exchange stores the new hero and compares the old one by address. On the first call the
    // old one is null, so the page is always built in full.
    const bool isSame = std::exchange(m_characterData, &hero) == &hero;
    LocalUtility::UserNewestItemLocal::RemoveNewest(hero, hero.ID);
    isSame ? RefreshCharacter() : ReinitCharacter();
}

// Keeps the preview that is there and only dresses it again, which also takes off anything that
// was just being tried on.
void CustomCharacterPage::RefreshCharacter() {
    ShowFacts();
    if (!characterPreview) return;
    // isHaveCharacter asks for ownership, so a rented hero takes the second way, like one the
    // player lacks.
    if (const UserCharacter own = ucharacter(); isHaveCharacter()) characterPreview->UpdateCharacter(own, -1);
    else characterPreview->UpdateCharacter("", -1);
}

void CustomCharacterPage::ReinitCharacter() {
    // The upgrade page was opened for the hero shown before.
    upgradePage->OnClose();
    ShowFacts();
    // Turning quickly through the heroes drops the change that is still waiting, so only the last
    // hero gets a preview.
    engine::Stop(changing);
    // The first preview is made at once; a later one replaces its predecessor a frame later.
    if (characterPreview) changing = Run(ChangePreview());
    else ShowPreview();
    // An open panel lists things of the former hero and has to be filled again; a closed one is
    // filled when it opens.
    if (customAbility->GetNode()->IsActiveSelf()) customAbility->Init();
    if (customCostume->GetNode()->IsActiveSelf()) customCostume->ReInit();
}

const CustomCharacterPage::Hero* CustomCharacterPage::Neighbour(std::int32_t way) const {
    if (diract.diractType != DiractType::characterfrompalette || !CharacterPalettePage::Instant) return nullptr;
    const auto& all = CharacterPalettePage::Instant->ListCharacter;
    // Signed arithmetic, so a step before the first hero gives -1 instead of wrapping. With five
    // heroes and this one at place 4, a way of 1 gives 5, which is out of range, and the result is
    // null: the row of heroes doesn't run in a circle.
    const auto place = std::ranges::find(all, m_characterData) - all.begin() + way;
    return place >= 0 && place < std::ssize(all) ? all[std::size_t(place)] : nullptr;
}
void CustomCharacterPage::Turn(std::int32_t way) {
    if (const Hero* next = Neighbour(way)) SeleteCharacter(*next);
}

// ---- what is shown about the hero

void CustomCharacterPage::ShowFacts() {
    const UserCharacter own = ucharacter();
    // Three cases: owned (own and isHave), rented (own without isHave) and neither. A rented hero
    // can be picked but shows no level or equipment, and keeps the role text of heroes that aren't
    // owned.
    const bool isHave = isHaveCharacter(), isRent = own && !isHave;
    ShowProfile();
    level.t_level->SetActive(isHave);
    attibute.t_equipmentDetail->SetActive(isHave);
    notHave.ui_textRole->GetNode()->SetActive(!isHave);
    notHave.t_nothave->SetActive(!own);
    info.btnSelect->SetActive(bool(own));
    // Clears the effect of an earlier level-up. ShowLevelUp therefore turns it on only after its
    // refresh.
    info.t_effectLevelUpgrade->SetActive(false);
    // The callback rebuilds the page instead of refreshing it, since the hero may no longer be
    // available to the player.
    notHave.rent->OnRent(isRent ? m_characterData->ID : "", [this] { ReinitCharacter(); });
    if (isHave) {
        ShowLevel(own);
        ShowEquipment(own);
    } else {
        // No record to take levels from, so the passives are shown without one.
        level.heroPassiveDisplay->Displays(HeroPassiveDisplay::Passives());
    }
    ShowButtons();
    UpdateResorce();
}

void CustomCharacterPage::ShowProfile() {
    const Hero& hero = *m_characterData;
    miniprofile.ui_textName->text = description.ui_textName->text = hero.Name();
    miniprofile.ui_textProfession->text = description.ui_textProfession->text = hero.ProfessionName();
    miniprofile.ui_textRole->text = description.ui_textRole->text = hero.Roles();
    miniprofile.words->Mark();
    description.ui_textDecription->text = hero.Description() + "\n\n" + hero.RolesDescription();
    description.ui_imgBanner->texture = hero.CharacterBanner();
    info.ui_textSelect->text = LanguageTools::LoadName("hero_pick", hero.Name());
    notHave.ui_textRole->text = hero.RolesDescription();
    notHave.ui_price_coin->text = Written(hero.PriceCoin);
    notHave.ui_price_gem->text = Written(hero.PriceGem);
    notHave.ui_rent->text = "1";
}

void CustomCharacterPage::ShowLevel(const UserCharacter& own) {
    const ProgressSystem::LevelData progress = own.ProgressCharacter();
    const bool isMost = own.IsMaxedLevelProgress();
    level.ui_Lv->text = std::to_string(progress.Level);
    level.ui_textLv->text = LanguageTools::LoadName("level", std::to_string(progress.Level));
    // At the highest level there is no next goal: the text is empty and the bar below is full.
    // Otherwise it reads like "40 / 100".
    level.ui_textExp->text = isMost ? "" : std::to_string(progress.Subtract.Now) + " / " + std::to_string(progress.Subtract.Max);
    level.t_levelMax->SetActive(isMost);
    level.fill_ExpProgress->SetValue(isMost ? 1 : progress.Subtract.Percent);
    // Without a price there is nothing to upgrade to and the button is off. With one it stays on
    // even if the player can't pay; only t_canUpgrade tells whether the resources suffice.
    const auto price = Bucket::UserCharacter::UpgradePrice(own);
    level.btnUpgrade->isEnabled = price.has_value();
    level.t_canUpgrade->SetActive(price && GameReward::RewardData::IsEnough(*price));
    level.heroPassiveDisplay->Displays(own);
    // Stops the previous run first, or two routines would pull the slider towards different
    // shares.
    engine::Stop(fillingStamina);
    fillingStamina = Run(FillStamina(own.Stamina().RemainingPercent()));
}
engine::Routine CustomCharacterPage::FillStamina(float share) {
    // Starts from what the slider shows, so a new share continues from there without a jump. The
    // exact comparison of floats ends the loop because the clamping below lands on share itself:
    // from 0.45 with a step of 0.1 towards 0.5, min picks 0.5.
    for (float shown = level.ui_Stamina->GetValue(); shown != share; co_await engine::NextFrame()) {
        const float step = staminaPerSecond * float(engine::GameStep());
        shown = shown < share ? std::min(shown + step, share) : std::max(shown - step, share);
        level.ui_Stamina->SetValue(shown);
    }
}

void CustomCharacterPage::ShowEquipment(const UserCharacter& own) {
    attibute.lb_energy->text = std::to_string(own.Energy());
    attibute.obj_ability->GetNode()->SetActive(false);
    // There is one cell for abilities, so only the first chosen one is shown.
    if (const auto chosen = own.AbilityEquiped(); !chosen.empty())
        ShowThing(*attibute.obj_ability, chosen.front()->AbilityIcon(), chosen.front()->Name(), "character_eqiupped_ability");
    const std::vector<UserCostume> worn = own.EquipmentSuits();
    for (std::size_t i = 0; i < attibute.obj_costumes.size(); ++i) {
        Obj& cell = *attibute.obj_costumes[i];
        // Hidden first, and shown again by ShowThing if something is worn at this place. With
        // three cells and one costume, the last two stay hidden.
        cell.GetNode()->SetActive(false);
        if (i >= worn.size()) continue;
        const Costume::CostumeData& row = *worn[i].CostumeData();
        const bool isSkin = row.CostumeType == Costume::CostumeType::Skin;
        ShowThing(cell, row.CostumeIcon(), row.Name(), isSkin ? "character_eqiupped_skin" : "character_eqiupped_accessory");
    }
    // After the loop, when it is settled which cells are visible.
    attibute.grid->LayOut();
}
void CustomCharacterPage::FoldEquipmentDetail(bool isFolded) {
    // Stored on every call, so the choice holds for other heroes and later visits.
    PlayerConfigs::SetValue(openSetting, isFolded ? 0 : 1);
    attibute.t_display->SetActive(!isFolded);
    attibute.btn_arrowUp->SetActive(!isFolded);
    attibute.btn_arrowDown->SetActive(isFolded);
}

// Arrows that lead nowhere are hidden; an open panel has the button of the other one beside it.
void CustomCharacterPage::ShowButtons() {
    info.btn_left->SetActive(Neighbour(-1));
    info.btn_rifht->SetActive(Neighbour(1));
    info.t_wishes->SetActive(!isExpand());
    // Each button shows while the other panel is open: the costume panel offers abilities, the
    // ability panel offers costumes.
    info.btnAbility->SetActive(customCostume->GetNode()->IsActiveSelf());
    info.btnCostume->SetActive(customAbility->GetNode()->IsActiveSelf());
}

void CustomCharacterPage::UpdateResorce() {
    // A rented hero counts as not owned here, since it can still be bought. An owned hero with the
    // ability panel open gives Coin and LeafPoint; one that isn't owned, with the costume panel
    // open, gives Coin and Gem.
    const bool isShopping = customCostume->GetNode()->IsActiveSelf() || !isHaveCharacter();
    ResourcePage::Currencies shown{ResourceType::Coin};
    if (isShopping) shown.push_back(ResourceType::Gem);
    if (customAbility->GetNode()->IsActiveSelf()) shown.push_back(ResourceType::LeafPoint);
    // The bar's back button goes to OnBack, which closes what lies on top before it closes the
    // page.
    ResourcePage::OpenPage(*this, LanguageTools::LoadName("category_heroes"), engine::Bound(this, [this] { OnBack(); }), layer::ContentPage,
                           ResourcePage::Style::OnlyResourse, shown);
    ResourcePage::UpdateResourcePage();
}

// ---- the hero

// Waits a frame, to spread the work.
engine::Routine CustomCharacterPage::ChangePreview() {
    co_await engine::NextFrame();
    ShowPreview();
}
void CustomCharacterPage::ShowPreview() {
    if (characterPreview) characterPreview->Close();
    // Looked up only now, after the frame ChangePreview may have waited, so the preview matches
    // the current record.
    const UserCharacter own = ucharacter();
    // With a record the hero appears as the player has dressed it, otherwise from its catalogue
    // row.
    characterPreview = own ? CharacterPreview::Start(own, *info.ui_heroBody, -1)
                           : CharacterPreview::Start(*m_characterData, "", *info.ui_heroBody, -1);
    if (!characterPreview) return;
    characterPreview->FixPreviewScalePerfectSize();
    characterPreview->UpdateRotate(CharacterPreview::RotateStyleType::Right);
    characterPreview->SetParentDestory(GetNode());
    characterPreview->cam->fieldOfView = roomForEars;
    // Each preview gets its own copy of the ground, switched on here.
    Service::GameObj::CreatedPerfabReference(info.ground.Get(), characterPreview->GetNode())->SetActive(true);
    characterPreview->avatar()->animation->OnCharacterVoiceActive(true);
    characterPreview->avatar()->animation->OnAnimState(AnimState::hello);
    // Rewound first, so that the fade plays in full for every new hero.
    info.fadeIn->ResetToBeginning();
    info.fadeIn->PlayForward();
}

void CustomCharacterPage::PreviewCostume(const Costume::CostumeData& costume) {
    if (!characterPreview) return;
    // A skin is shown by its ID alone, whether or not the hero is owned.
    if (costume.CostumeType == Costume::CostumeType::Skin) return characterPreview->UpdateCharacter(costume.ID, -1);
    // There is no own outfit to combine the accessory with.
    if (!isHaveCharacter()) return characterPreview->UpdateCharacter(CharacterPreview::Texts{costume.ID});
    const UserCharacter own = ucharacter();
    // Keeps the skin the hero wears and puts the accessory in among those already worn.
    characterPreview->UpdateCharacter(own.CostumeID(), UtilsCostume::ReplaceAccessorie(own, &costume), -1);
}

// ---- the panels beside the hero

void CustomCharacterPage::Expand(engine::Node* panel) {
    // Has to be read before the panels are switched below, because isExpand looks at those same
    // nodes.
    const bool wasOpen = isExpand();
    customAbility->GetNode()->SetActive(panel == customAbility->GetNode());
    customCostume->GetNode()->SetActive(panel == customCostume->GetNode());
    wasOpen ? RefreshCharacter() : ShowFacts();  // after a panel the hero may still wear what was only tried on
    // Slides only when changing between open and closed. From abilities to costumes, wasOpen and
    // panel are both true, so nothing moves.
    if (wasOpen == bool(panel)) return;
    for (engine::Tween* way : {static_cast<engine::Tween*>(toSide.Get()), static_cast<engine::Tween*>(fromSide.Get())})
        panel ? way->PlayForward() : way->PlayBack();
}
void CustomCharacterPage::OnExpandAbility() {
    Expand(customAbility->GetNode());
    customAbility->Init();
}
void CustomCharacterPage::OnExpandCostume(Costume::CostumeType type, const Costume::CostumeData* selected) {
    // Comes before Init: if a panel was open, Expand dresses the hero from the record again, which
    // would undo the try-on of the selected costume that Init may start.
    Expand(customCostume->GetNode());
    customCostume->Init(type, selected);
}
void CustomCharacterPage::CloseExpandCustom() { Expand(nullptr); }

void CustomCharacterPage::OnAbility() { OnExpandAbility(); }
void CustomCharacterPage::OmCostume() { OnExpandCostume(Costume::CostumeType::Skin, nullptr); }

void CustomCharacterPage::OnUpgrade() {
    // A rented hero can't be upgraded.
    if (isHaveCharacter()) upgradePage->Open(ucharacter(), [this] { ShowLevelUp(); });
}
void CustomCharacterPage::ShowLevelUp() {
    // First, because ShowFacts hides the effect that is shown below and brings the new level.
    RefreshCharacter();
    PlaySfx(Sound::Playlist().sfx_get_characterlvup);
    info.t_effectLevelUpgrade->SetActive(true);
    if (characterPreview) characterPreview->avatar()->animation->OnAnimForce(AnimState::taunt);
}

// ---- getting the hero, playing it

// By the time the shop answers, another hero may be shown.
void CustomCharacterPage::OnSummon() {
    // Rebuilds instead of refreshing: a hero that has just become owned needs its level, its
    // equipment and a preview made from the record.
    m_characterData->Buy(engine::Bound(this, [this] { ReinitCharacter(); }));
}
void CustomCharacterPage::OnRent() {
    m_characterData->OnRent(engine::Bound(this, [this](bool) { ReinitCharacter(); }));
}

void CustomCharacterPage::OnFavorite() {
    const UserCharacter own = ucharacter();
    if (!own) return;  // the rental has ended
    // Set before the main menu is told to update, so that it finds the new default hero.
    own.SetDefaultCharacter();
    if (MainMenuPage::Instant) MainMenuPage::Instant->OnForceSelectUpdateHero();
    CloseWith("select");
}

void CustomCharacterPage::OnTry() {
    if (!Owner::User) return;
    // Built before the page closes, since it reads m_characterData; after CloseWith only this
    // local copy is used.
    const PlayingCompact::UserCharacter tried = PlayingCompact::FromRecord(*Owner::User, UserModel::GetTryHeroData(*m_characterData));
    CloseWith("try");
    Playzone::OnTryHero(tried);
}

// ---- closing

void CustomCharacterPage::OnBack() {
    // One layer for each press, topmost first: the upgrade page, the description, an open panel,
    // then the page itself.
    if (upgradePage->GetNode()->IsActiveSelf()) upgradePage->OnClose();
    else if (description.t_description->IsActiveSelf()) OnCloseDescription();
    else if (isExpand()) CloseExpandCustom();
    else OnDes();
}

void CustomCharacterPage::CloseWith(const std::string& closeevent) {
    if (ResourcePage* bar = ResourcePage::Instant.Get()) {
        bar->OnHideHeader();
        bar->Hide();
    }
    // Picking or trying a hero also closes the roster this page may have been opened from; a plain
    // "close" returns to it.
    if (closeevent != "close" && CharacterPalettePage::Instant) CharacterPalettePage::Instant->OnDes();
    // The word reaches the AfterClose hooks, which tell the three ways of closing apart by it.
    onClose({"closeevent", closeevent});
}

std::vector<Page::Sample> CustomCharacterPage::GetSamples() {
    // Only fills in the request; OnInit does the showing. A place outside the catalogue throws.
    const auto show = [this](std::size_t hero) { diract.characterData = Hero::CharacterDatas.All().at(hero); };
    const auto rented = [show] {
        show(10);
        Owner::Tools()->Rent->AddRent("cha_10", 50000);
    };
    const auto with = [this, show](std::size_t hero, std::function<void()> opened) {
        return [this, show, hero, opened] {
            show(hero);
            // The panels need the hero that OnInit selects, so opening them is put off until
            // later.
            engine::Later(this, opened);
        };
    };
    const auto select = [this](Costume::CostumeType type) {
        return [this, type] {
            OnExpandCostume(type, nullptr);
            // Needs the cells that OnExpandCostume has just made.
            customCostume->SelectFirst();
        };
    };
    return {{"own", [=] { show(0); }},
            {"lacking", [=] { show(12); }},
            {"rented", rented},
            {"abilities", with(2, [this] { OnAbility(); })},
            {"skins", with(1, select(Costume::CostumeType::Skin))},
            {"accessories", with(2, select(Costume::CostumeType::Accessorie))},
            {"upgrade", with(2, [this] { OnUpgrade(); })},
            {"description", with(1, [this] { OnOpenDescription(); })}};
}
