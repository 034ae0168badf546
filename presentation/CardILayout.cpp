/*
 * Draws a character's small card from the player's own unit or from master data, and opens the
 * fitting status window when it is tapped or held. SetLayout binds the element, and
 * BtnCallbackInit blanks it and hooks up the button. The button's updates then nest the hold ring,
 * and that makes the card ready. The setters store ids and flags; DrawFrom gathers them into a
 * View, which the base class draws, and SetInfo writes the text line. Drawing and text both look
 * the unit up anew through OwnerCard, so the card holds an id and no pointer to the unit.
 */
#include "presentation/CardILayout.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/cards/MenuListStack.h"
#include "features/profile/LikeLogWindow.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "features/profile/MenuUiStatusFriendBase.h"
#include "features/pvp/PvPRankingDeckWindow.h"
#include "features/status/StatusWindows.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr const char *PVP_BONUS = "sub_res_card_i_sw_anim_res_card_pvp_bonus",
                     *PVP_ARROW = "sw_anim_res_card_pvp_bonus_sw_anim_res_card_pvp_bonus_";
constexpr int32_t LEVEL_OF_TABLES = 100;
// What the scout arena sells is shown as strong as it gets.
constexpr int32_t SHOP_LEVEL = 100, SHOP_AWAKE = 4, SHOP_LIMIT = 4;
using eCanvasType = GameUpdateTypes::eCanvasType;
}  // namespace

// --- Binding

void CardILayout::SetLayout(Ptr<GameUiObject> obj) {
    // Stays false until CallBackBtnPressDecideUpdate has nested the new ring, so the setters store
    // their values without drawing until then.
    m_IsReadyLayout = false;
    m_RootLayout = obj ? obj : GameUiObject::Create(LAYOUT_PATH, eCanvasType::NONE);
    m_GageLayout = New<CardGageLayout>();
    m_GageLayout->SetLayout();
    // Kept when SetLayout is called again; Release clears it, and then a new one is made.
    if (!m_NewObject) m_NewObject = UiNew02Layout::Create(m_RootLayout, "c_parts_new_02");
    Bind();
    // The button's own click sound is turned off because BtnCallbackAnimEnd plays m_PushBtnSe
    // instead.
    if (auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00)) button->SetOnClickSeReq(NO_SOUND);
    // The layout's callbacks hold this reference and test it at each call before they touch the
    // card.
    auto self = Ref<CardILayout>(this);
    m_RootLayout->SetButtonCallbackAll(
        [self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
            if (self) self->BtnCallbackInit();
        },
        {},
        [self](UiButtonAnimeBase* button, const UiButtonAnimeEventArgs& args) {
            if (self) self->BtnCallbackAnimEnd(button, args);
        });
    if (!m_BoostIcon)
        m_BoostIcon = UiEventBoostLayout::Create(m_RootLayout, "sub_res_card_i_c_parts_boost_event", {},
                                                 UiEventBoostLayout::eKind::NORMAL);
    // An element handed over by the caller may be initialised already, so the set-up runs at once
    // here.
    if (m_RootLayout->ChkInitLayout()) BtnCallbackInit();
}

void CardILayout::BtnCallbackInit() {
    if (!m_RootLayout) return;
    ShowImages(*m_RootLayout, {"img_mw_list_lock", "res_hg", "img_res_card_icon_raid", "img_res_card_icon_tower"},
               false);
    m_RootLayout->SetText(0, std::string());
    m_RootLayout->SetText(1, std::string());
    m_RootLayout->SetLayerDisp("sub_res_card_i_set_res_card_equ", false);
    m_RootLayout->SetLayerDisp(PVP_BONUS, false);
    if (m_InitAct) m_InitAct(this);  // which may draw already
    // The owner's callback may have released the layout, so it is tested again before the button
    // is touched.
    if (!m_RootLayout) return;
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchCharaStatusOpen || m_BtnTouchAct);
    // Without this update callback the ring would not be nested and the card would not become
    // ready.
    if (auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00))
        button->SetCallbackUpdate(
            [self = Ref<CardILayout>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
                if (self) self->CallBackBtnPressDecideUpdate(sender, args);
            });
}

void CardILayout::SetCallbackInitLayout(Callback callback) {
    // Called before the move below, which would leave `callback` empty. It is stored as well, so
    // that the next set-up of a layout calls it again.
    if (m_IsReadyLayout && callback) callback(this);
    m_InitAct = std::move(callback);
}
void CardILayout::ReleaseLayout() {
    Release();
    // The member is cleared before the element is released, so methods that test m_RootLayout find
    // none from here on.
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
}

// --- Whose card it is

void CardILayout::SetOwned(int64_t id, eDispLeaderType type, eStore store) {
    m_UnitDbid = id;
    m_DispLeaderType = type;
    m_OwnerStore = store;
    // OwnerCard reads m_UnitDbid and m_OwnerStore, so both have to be set before it is asked.
    auto* card = OwnerCard();
    // With no such unit the master id becomes -1, which also replaces the id of the character
    // shown before.
    m_UnitId = card ? card->POwnerChara()->GetMasterParam(ParamChara::DATA_ID) : -1;
    if (m_IsReadyLayout) DrawFrom(store);
}
void CardILayout::SetUnitDbid(int64_t id, eDispLeaderType type) { SetOwned(id, type, eStore::PLAYER); }
void CardILayout::SetScoutArenaUnitDbid(int64_t id, eDispLeaderType type) { SetOwned(id, type, eStore::SCOUT_ARENA); }
void CardILayout::SetUnitId(int32_t id, eDispLeaderType type, bool arena_shop) {
    // m_UnitDbid is left alone: if a unit was set earlier and the player still has it, DrawFrom
    // goes on showing that one.
    m_UnitId = id;
    m_DispLeaderType = type;
    m_IsScoutArenaShopChara = arena_shop;
    if (m_IsReadyLayout) SetPicture();
}
void CardILayout::SetScoutArenaUnitId(int32_t id, eDispLeaderType type) {
    m_UnitId = id;
    m_DispLeaderType = type;
    if (m_IsReadyLayout) SetScoutArenaPicture();
}
void CardILayout::SetSupportUnitDbId(int64_t id, int64_t baseCardId) {
    // Both are set before SetUnitDbid, which may draw at once, and NoSetUnit picks the frame by
    // m_IsSupportChara.
    m_SupportBaseCardId = baseCardId;
    m_IsSupportChara = true;
    SetUnitDbid(id);
}
// A copy of its own, so the caller's record may change or go away while the card is shown.
void CardILayout::SetOpUnitData(const UserCharaList& chara) { m_OpChara = std::make_shared<UserCharaList>(chara); }

GameCardDataAdapter* CardILayout::OwnerCard() const {
    return m_OwnerStore == eStore::SCOUT_ARENA ? ScoutArenaGameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbid)
                                               : GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbid);
}
// Cards of the tower event's list count as stronger there.
bool CardILayout::IsTowerBoosted() const {
    auto* list = MenuListStack::NowArgument();
    auto* card = OwnerCard();
    return list && list->fromTower && card &&
           GameUser::ChkEventCharaId(card->POwnerChara()->GetMasterParam(ParamChara::DATA_ID));
}

// --- Drawing

void CardILayout::NoSetUnit(bool flg) {
    if (!m_RootLayout) return;
    GameUiObject& card = *m_RootLayout;
    // A support card gets its own frame whether filled or empty. Otherwise the frame is set here
    // just for the empty card.
    if (m_IsSupportChara || !flg)
        card.SetTextureSlice("img_res_card_fr_i", m_IsSupportChara ? "img_res_card_fr_i_add" : "img_res_card_fr_i_00");
    CardRank::HideClass(card);
    ShowImages(card,
               {"img_c_parts_ico_att", "img_res_card_star_l", "img_c_parts_ico_status", "img_mw_list_lock",
                "img_c_parts_ico_type_s", "img_c_parts_rare_class", "img_res_card_icon_leader", "img_res_card_org_s_01",
                "img_res_card_org_s_02", "img_res_card_org_s_03", "img_res_card_org_s_04", "img_res_card_icon_helper",
                "img_c_parts_equ"},
               flg);
    ShowNew(flg);
    // The boost badge and the images in the next call are hidden even for a filled card. Draw
    // turns on again those that the new character has.
    ShowBoost(false);
    ShowImages(card, {"img_c_parts_awake", "img_c_parts_bossskill_s", "img_res_card_fr_i_ls", "res_card_i_ls"}, false);
    // What the last character left.
    ShowImage(card, "res_card_i", flg);
    card.SetLayerDisp(PVP_BONUS, false);
    card.SetLayerDisp("sub_res_card_i_set_res_card_lv", false);
    card.SetText(0, std::string());
    card.SetText(1, std::string());
}

// Works in a fixed order: NoSetUnit wipes what the last character left, the View is filled, Draw
// shows it, and the text line comes last because NoSetUnit has blanked it. An unknown character
// stops after the wipe and leaves the empty card.
void CardILayout::DrawFrom(eStore store) {
    if (!m_RootLayout) return;
    auto* owned = OwnerCard();
    View view;
    view.owner = owned ? owned->POwnerChara() : nullptr;
    // Without an owned unit the card falls back to the master data of m_UnitId. The stars, the new
    // mark and the lock are then not filled in here.
    view.chara = view.owner ? view.owner->GetMasterParam() : CharaOfCard(m_UnitId);
    NoSetUnit(view.chara);
    if (!view.chara) {
        m_RootLayout->SetLayerDisp("sub_res_card_i_set_res_card_equ", false);
        return;
    }
    bool arena = store == eStore::SCOUT_ARENA;
    int32_t id = view.chara->GetParam(ParamChara::DATA_ID);
    view.store = store;
    if (view.owner) {
        m_UnitId = id;
        // The tower's boost replaces the unit's own stars for drawing; the unit itself is not
        // changed. Cards of the arena store are not boosted.
        view.stars = !arena && IsTowerBoosted() ? OwnerChara::TOWER_BOOSTED_AWAKEN : view.owner->AwakeNum();
        // In the player's store a unit is new if it was acquired after the time kept in GameUser.
        // The arena store has a flag on the unit instead.
        view.isNew = m_InfoDispFlag && (arena ? view.owner->ScoutArenaNewCharaFlg()
                                              : view.owner->AcquisitionDt() > GameUser::LastCharacterData());
        view.lock = m_InfoDispFlag && view.owner->FavoriteFlag() == 1;
    }
    // The first source that applies wins: the owned unit's real state, then a state set on the
    // card, then whether the master table lists any such skill for the character.
    view.exSkill = view.owner                                              ? ExSkillOf(*owned)
                   : m_ExSkillStatus != eExSkillStatus::NONE               ? m_ExSkillStatus
                   : Extensions::AnyExSkill(GameParam::ExSkillParam(), id) ? eExSkillStatus::HAVE
                                                                           : eExSkillStatus::NONE;
    // Overrides the choice above, so neither arena cards nor captured ones show the mark.
    if (arena || m_CardCapture) view.exSkill = eExSkillStatus::NONE;
    view.bossSkill = !m_CardCapture && GameParam::HaveBossSkill(id);
    view.boost = m_BoostIconDisp && (arena ? ScoutArenaGameUser::ChkEventCharaId(id) : GameUser::ChkEventCharaId(id));
    if (m_LearnSkillCharaId >= 0) view.learned = GameParam::GetCharaFromDataIdOrNull(m_LearnSkillCharaId);
    // HIDDEN is the answer when ReadOugi is not called, as for arena cards or with m_OugiDispFlag
    // off.
    view.ougi = eOugi::HIDDEN;
    view.secondOugi = m_OugiDispFlag && view.chara->GetParam(ParamChara::OUGI_2_ID) != 0;
    if (m_OugiDispFlag && !arena) ReadOugi(view);
    view.equipNow = m_IsEquipNowIconDisp;
    Draw(view);
    // NoSetUnit has shown the status icon along with the rest; this hides it again unless the line
    // shows a stat.
    SetDispLayout();
    SetInfo(m_DispStatus);
}

// The one in use: the second, the extra, or the character's own.
void CardILayout::ReadOugi(View& view) const {
    // The character's own id is the fallback. The second is taken if the unit has it in use, and
    // the extra one if its skill level is at least 1; with both, the second wins.
    int32_t id = view.chara->GetParam(ParamChara::OUGI_ID);
    if (view.owner && view.owner->UseOugi2Skill())
        id = view.chara->GetParam(ParamChara::OUGI_2_ID);
    else if (view.owner && view.owner->GetSkillParam(eSkillKind::EXOUGI, OwnerChara::SKILL_LEVEL) >= 1)
        id = Extensions::Id(GameParam::ExSkillParam(), view.chara->GetParam(ParamChara::DATA_ID),
                            GameParamExSkill::Kind::OUGIID);
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(id);
    // An id without master data gives KEEP, and Draw then leaves the image as it was.
    view.ougi = ougi ? eOugi::SHOWN : eOugi::KEEP;
    if (ougi) view.ougiIcon = ougi->GetParam(ParamOugi::eParam::ICON_NO);
}

void CardILayout::SetRaycastTarget(bool flg) {
    if (!m_RootLayout || !m_RootLayout->Root()) return;
    // Covers every graphic below the root, not just the button, since any one of them could catch
    // a touch.
    for (auto* part : m_RootLayout->Root()->GetAllBelow<Graphic>()) part->SetRaycastTarget(flg);
}

// --- The line below the picture

void CardILayout::SetDispType(eDispStatusType type) {
    // The type is stored even without a layout, so a later drawing uses it. Setting the same type
    // again writes nothing, and a caller who wants fresh text uses SetInfo.
    if (std::exchange(m_DispStatus, type) == type || !m_RootLayout) return;
    m_RootLayout->SetText(0, std::string());
    m_RootLayout->SetText(1, std::string());
    SetInfo(type);
    SetDispLayout();
}

// Builds a record of the unit and lets WriteStatus turn it into text. An owned unit gives its real
// level, stars and limit breaks; a bare master id counts as level 1 with no equipment.
void CardILayout::SetInfo(eDispStatusType type) {
    auto* owned = OwnerCard();
    if (!m_RootLayout) return;
    UserCharaList unit;
    Status status{owned ? owned->POwnerChara()->GetMasterParam() : CharaOfCard(m_UnitId), unit};
    if (!status.chara) return;
    if (owned) {
        auto& owner = *owned->POwnerChara();
        m_UnitId = status.chara->GetParam(ParamChara::DATA_ID);
        if (owner.CharaList()) unit = *owner.CharaList();
        unit.level = owner.Level(), unit.awaken = owner.AwakeNum(), unit.transcends = owner.LimitBreakNum();
        status.owner = &owner;
        status.towerBoost = IsTowerBoosted();
        if (status.towerBoost) {
            // The boost lifts a lower level and leaves a higher one as it is, while the stars are
            // set to the boosted number in either case.
            unit.level = std::max(unit.level, OwnerChara::TOWER_BOOSTED_LEVEL);
            unit.awaken = OwnerChara::TOWER_BOOSTED_AWAKEN;
        }
    } else {
        unit.level = 1;
        // An id of -1 stands for an empty slot; the equipment marks count ids from 1 up as filled.
        for (auto* equip : {&unit.equipId1, &unit.equipId2, &unit.equipId3})
            equip->mEquipId = -1, equip->equipLevel = 1;
    }
    // Above level 100 the level serves as its own maximum, so 120 is shown against 120. Up to 100,
    // WriteStatus asks the level table.
    if (unit.level > LEVEL_OF_TABLES) status.levelMax = unit.level;
    WriteStatus(type == eDispStatusType::LEVEL_TOWER_BOOST ? eDispStatusType::NONE : type, status);
    if (m_EquipIconDisp) m_RootLayout->SetText(0, std::string());  // the marks stand in its place
}

void CardILayout::SetLevel(int32_t level, int32_t rarity, int32_t limitBreakNum) {
    if (!m_RootLayout) return;
    int32_t top = level > LEVEL_OF_TABLES ? level : GameParam::GetUnitLevelMaxParam(rarity, limitBreakNum);
    m_RootLayout->SetText(0, GameMessage::GetComMes(common_LevelNowMax, {level, top}));
}

void CardILayout::SetPvPBonusIcon(const PvpCorpBonusList* bonus) {
    if (!bonus || !m_RootLayout) return;
    GameUiObject& card = *m_RootLayout;
    card.SetLayerDisp(PVP_BONUS, true);
    int32_t type = 0;
    for (std::string way : {"up", "down"}) {
        // Type 1 is up and type 2 is down. For type 2 with rank 2 the up arrow is hidden, the down
        // arrow appears, and its parts 1 and 2 are shown while part 3 is not.
        bool shown = bonus->bonusType == ++type;
        card.SetLayerDisp(std::string(PVP_ARROW).append(way), shown);
        std::string digit = "sw_set_res_card_pvp_bonus_";
        digit.append(way).append("_").append(way).append("_");
        for (int32_t rank = 1; shown && rank <= 3; ++rank)
            card.SetLayerDisp(digit + ToText(rank), bonus->bonusRank >= rank);
    }
    card.SetSibilingLayerAnime(std::string(PVP_ARROW).append("up"), "logo_act", "loen_act", true);
}

// --- Touch

void CardILayout::SetBtnAct(std::function<void()> act) {
    m_BtnTouchAct = std::move(act);
    if (m_RootLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_BtnTouchAct != nullptr);
}

void CardILayout::BtnCallbackAnimEnd(UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
    if (args.BtnType() != eUiBtnType::Btn00) return;
    // What runs below may drop the last other hold on the card, and m_PushBtnSe is still read at
    // the end.
    Ptr<CardILayout> self(this);
    if (m_BtnTouchAct) {
        // The copy lets the function replace m_BtnTouchAct through SetBtnAct without destroying
        // itself while it runs.
        auto act = m_BtnTouchAct;
        act();
    } else if (!MenuMan::IsCurrentMenuType<PvPRankingDeckWindowMenuStack>() &&
               !MenuMan::IsCurrentMenuType<LikeLogWindowMenuStack>()) {
        // Without a function of its own, a tap opens the status window, except in the two menus
        // tested above.
        if (m_IsSupportChara)
            OpenSupportOfCard();
        else
            MenuUiStatusUnit::Request([self] { self->OpenUnitStatus(); });
    }
    if (m_PushBtnSe != NO_SOUND && GameSound::Instance())
        GameSound::Instance()->PlaySeSys(static_cast<eSeSys>(m_PushBtnSe));
}

void CardILayout::CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    if (!m_GageLayout) return;
    if (!m_IsReadyLayout) m_IsReadyLayout = m_GageLayout->NestInto(m_RootLayout);
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!m_TouchCharaStatusOpen || !update) return;
    // With no character there is nothing to open, so the ring does not fill. The other states
    // still go through, because Hold resets the timer on them.
    if (update->Stat() == UiButtonTypes::eState::DownIdle && m_UnitDbid < 1 && m_UnitId < 1) return;
    if (!m_GageLayout->Hold(sender, update->Stat(), m_UiCardLongPressTimer)) return;

    // Opening or closing a window may release this card and its ring. The two holds keep both
    // usable to the end of the method.
    Ptr<CardILayout> self(this);
    Ptr<CardGageLayout> gage = m_GageLayout;
    if (m_IsSupportChara) {
        OpenSupportOfCard();
    } else if (auto likes = MenuMan::FindStackType<LikeLogWindowMenuStack>()) {
        if (auto window = likes->MenuFind<LikeLogWindowMenu>()) window->Close();
        // The id is copied into the function, which may run later from the new stack and then
        // needs no card.
        const auto open = [userId = m_UserId] {
            MenuUiStatusFriendBase::Instance()->Initialize(userId, false, false, -1, false);
        };
        MenuUiStatusFriendBase::Instance() ? open() : MenuMan::MenuStackPush(New<MenuFriendStatusStack>(open));
        return;
    } else if (m_OpChara && MenuMan::IsCurrentMenuType<PvPRankingDeckWindowMenuStack>()) {
        // Another player's record is used just in the ranking deck window; elsewhere the held card
        // opens the ordinary status.
        MenuUiStatusUnit::Request([self] { self->OpenOpUnitStatus(); });
    } else {
        MenuUiStatusUnit::Request([self] { self->OpenUnitStatus(); });
    }
    gage->ShowEmpty();
}

void CardILayout::OpenUnitStatus() {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    window->m_DispEventIconFlg = m_BoostIconDisp;
    // An owned unit comes first, then a card of the arena shop at level 100 with 4 and 4, then a
    // plain character at level 1 with 0 and 0.
    if (m_UnitDbid >= 1)
        window->Open(m_UnitDbid, eCanvasType::OVER);
    else if (m_UnitId >= 1 && m_IsScoutArenaShopChara)
        window->Open(m_UnitId, SHOP_LEVEL, eCanvasType::OVER, SHOP_AWAKE, SHOP_LIMIT, true, false);
    else if (m_UnitId >= 1)
        window->Open(m_UnitId, 1, eCanvasType::OVER, 0, 0, false, false);
}
void CardILayout::OpenOpUnitStatus() {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window || !m_OpChara || m_UnitId <= 0) return;
    window->m_DispEventIconFlg = m_BoostIconDisp;
    window->m_isOpChara = true;
    // m_OpChara is shared and constant, so the skill level is blanked in a copy.
    UserCharaList unit = *m_OpChara;
    unit.extraSkillList.secretSkillLv = 0;  // others are not told
    window->Open(m_UnitId, unit, eCanvasType::OVER);
}
void CardILayout::OpenSupport(bool forSelection) {
    auto* window = SupportStatusMenu::Instance();
    auto *own = OwnerCard(), *base = GameUser::GetOwnerCharaFromDbIdOrNull(m_SupportBaseCardId);
    if (!window || !own) return;
    // For a selection the position set by the owner is used, and the base card need not be found.
    if (forSelection) return window->Open(m_SupportBaseCardId, m_UnitDbid, m_SupportCharaIndexForSelection, false);
    if (!base) return;
    auto& supports = base->POwnerChara()->UserSupportCharaList();
    auto found = std::ranges::find(supports, m_UnitDbid, &UserSupportCharaList::userCharaId);
    // The unit's position among the base card's supports: for ids 11 and 42, unit 42 gives 1. A
    // unit that is not listed gives -1, and the last argument below is then false.
    int32_t index = found == supports.end() ? -1 : static_cast<int32_t>(found - supports.begin());
    window->Open(m_SupportBaseCardId, m_UnitDbid, index, index >= 0);
}
