/*
 * Puts a prepared View or Status onto the elements of a small card; finding the unit is left to
 * the derived class. Bind has to run after m_RootLayout is set, and Release gives up the badges
 * and the ring but leaves the root layout to its owner. Draw sets the picture, the rank and the
 * skill icons, then calls DrawMarks for the decks and equipment the unit belongs to. SetDispLayout
 * and WriteStatus share the line below the picture: one picks the icon, the other writes the text.
 */
#include "presentation/CardILayoutBase.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/events/NetTowerCache.h"
#include "features/status/CardDataUtil.h"
#include "game/UtilGame.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"

namespace {
constexpr const char *EQUIP = "sub_res_card_i_set_res_card_equ", *LEVEL = "sub_res_card_i_set_res_card_lv",
                     *PVP_BONUS = "sub_res_card_i_sw_anim_res_card_pvp_bonus", *STATUS_ICON = "img_c_parts_ico_status";
constexpr int32_t NAME_LENGTH = 6, DISPATCH_PARTIES = 5;
}  // namespace

CardILayoutBase::~CardILayoutBase() = default;

void CardILayoutBase::Bind() {
    m_Image = m_RootLayout->GetRawImageEx("res_card_i");
    // Text 0 holds the general line, 1 the value of a stat and 2 the number from SetNumTxt.
    for (int32_t i = 0; i < 3; ++i) {
        m_RootLayout->SetText(i, std::string());
        m_RootLayout->SetTextBestFit(i, true);
    }
    // Hidden until Draw learns whether the character has a second one.
    ShowImage(*m_RootLayout, "img_res_card_icon_ougichange", false);
}
void CardILayoutBase::Release() {
    if (m_Image) m_Image->SetTexture(nullptr);
    // Each member is emptied before its object is released, so a second Release finds nothing left
    // to do.
    if (auto badge = std::exchange(m_BoostIcon, nullptr)) badge->SetRelease();
    if (auto badge = std::exchange(m_NewObject, nullptr)) badge->SetRelease();
    if (auto gage = std::exchange(m_GageLayout, nullptr)) gage->ReleaseLayout();
    m_IsReadyLayout = false;
}

void CardILayoutBase::SetNumTxt(const std::string& num) {
    if (!m_RootLayout) return;
    m_RootLayout->SetText(2, num);
    // The strip behind the number goes away with an empty text.
    ShowImage(*m_RootLayout, "foot", !num.empty());
}
void CardILayoutBase::SetTouchCharaStatusOpen(bool flg) {
    m_TouchCharaStatusOpen = flg;
    // Before the card is ready the flag is just stored; CardILayout reads it when it sets up the
    // button.
    if (m_IsReadyLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, flg);
}
void CardILayoutBase::ShowBoost(bool shown) {
    if (m_BoostIcon && m_BoostIcon->UiObject()) m_BoostIcon->UiObject()->SetActive(shown);
}
void CardILayoutBase::ShowNew(bool shown) {
    if (m_NewObject && m_NewObject->UiObject()) m_NewObject->UiObject()->SetActive(shown);
}

// --- Groups of images

void CardILayoutBase::SetRenderFramePicture(bool shown) {
    if (!m_RootLayout) return;
    // The class images are hidden in either case, so showing the group again does not bring them
    // back; that takes a new Draw.
    CardRank::HideClass(*m_RootLayout);
    ShowImages(*m_RootLayout,
               {"img_res_card_fr_i", "img_res_card_star_l", "img_c_parts_ico_att", "img_c_parts_ico_type_s",
                "img_c_parts_rare_class", "img_c_parts_awake", "img_c_parts_bossskill_s"},
               shown);
}
void CardILayoutBase::SetRenderFrameOnly(bool shown) {
    SetRenderFrameWithExSkill(shown);
    // Goes with the second group of the method above it: hidden when the bare frame is shown, and
    // back when it is not.
    if (m_RootLayout) ShowImage(*m_RootLayout, "img_c_parts_awake", !shown);
}
void CardILayoutBase::SetRenderFrameWithExSkill(bool shown) {
    if (!m_RootLayout) return;
    CardRank::HideClass(*m_RootLayout);
    // The flag swaps two groups: true leaves the frame and the attribute icon, false hides these
    // and shows the star, type, rarity and skill images.
    ShowImages(*m_RootLayout, {"img_res_card_fr_i", "img_c_parts_ico_att"}, shown);
    ShowImages(*m_RootLayout,
               {"img_res_card_star_l", "img_c_parts_ico_type_s", "img_c_parts_rare_class", "img_c_parts_bossskill_s"},
               !shown);
}
void CardILayoutBase::SetLearnCardIconImageVisible(bool shown) {
    if (!m_RootLayout) return;
    ShowImages(
        *m_RootLayout,
        {"img_c_parts_ico_type_s", "img_c_parts_rare_class", "img_c_parts_rare_class_bc", "img_c_parts_rare_class_sc",
         "img_c_parts_rare_class_vez", "img_c_parts_rare_class_ur", "img_c_parts_bossskill_s"},
        shown);
}

// --- Leaders

bool CardILayoutBase::IsCorpLeader() const {
    // Ids of 0 and below mean no unit, and such a card does not count as a leader, whatever the
    // decks hold.
    if (m_UnitDbid <= 0) return false;
    for (int32_t i = 0; i < OwnerCorps::CORPS_LIST_MAX; ++i)
        if (GameUser::Corps().GetLeaderDbId(i) == m_UnitDbid) return true;
    return false;
}
bool CardILayoutBase::IsGvGLeader() const {
    auto* corps = m_UnitDbid > 0 ? GameUser::GvGCorps().Corps() : nullptr;
    // This deck has two leaders: the unit at position 0 and the one at CORPS_UNIT_MAX_PER_TYPE.
    return corps && (corps->CharaDbId()[0] == m_UnitDbid ||
                     corps->CharaDbId()[OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE] == m_UnitDbid);
}
bool CardILayoutBase::IsDispatchLeader() const {
    for (int32_t i = 0; m_UnitDbid > 0 && i < DISPATCH_PARTIES; ++i) {
        auto party = GameUser::Town().GetDispatchCorpDbIdList(i);
        // The first unit of a party leads it; a party with nobody in it is passed over.
        if (!party.empty() && party[0] == m_UnitDbid) return true;
    }
    return false;
}

// --- Drawing

int32_t CardILayoutBase::ExSkillOf(const GameCardDataAdapter& card) { return CardDataUtil::GetExSkillStatus(card); }

// Needs m_RootLayout and view.chara, neither of which is tested here. Most images are switched
// both on and off, so a card used again does not keep marks of the character before.
void CardILayoutBase::Draw(const View& view) {
    GameUiObject& card = *m_RootLayout;
    LayoutCache::GetIconChara(view.chara->GetSpineNo(), m_Image);
    ShowNew(view.isNew);
    if (view.store == eStore::PLAYER) {
        // The second picture belongs to the character a skill is learned from. In a plain view its
        // frame follows that character's type: type 3 takes the slice ending in 03.
        if (view.learned) {
            LayoutCache::GetIconChara(view.learned->GetSpineNo(), card.GetRawImageEx("res_card_i_ls"));
            if (view.kind == eKind::PLAIN)
                card.SetTextureSlice(
                    "img_res_card_fr_i_ls",
                    "img_res_card_fr_i_ls_" + ToTextPadded(view.learned->GetParam(ParamChara::TYPE), 2));
        }
        ShowImages(card, {"img_res_card_fr_i_ls", "res_card_i_ls"}, view.learned);
    }
    CardRank(*view.chara, view.stars).Draw(card, CardRank::eSize::ICON);
    ShowBoost(view.boost);
    // Hidden for everyone first; DrawMarks shows it again for an owned unit if m_EquipIconDisp is
    // set.
    card.SetLayerDisp(EQUIP, false);
    ShowImage(card, "img_mw_list_lock", view.lock);
    if (view.ougi == eOugi::SHOWN) LayoutCache::GetIconOugi(view.ougiIcon, card.GetRawImageEx("res_hg"));
    // KEEP touches neither the icon nor its visibility, while HIDDEN turns the image off.
    if (view.ougi != eOugi::KEEP) ShowImage(card, "res_hg", view.ougi == eOugi::SHOWN);
    ShowImage(card, "img_res_card_icon_ougichange", view.secondOugi);
    ShowImage(card, "img_c_parts_awake", view.exSkill != eExSkillStatus::NONE);
    // The state's number picks the slice, so state 2 takes img_c_parts_awake02.
    if (view.exSkill != eExSkillStatus::NONE)
        card.SetTextureSlice("img_c_parts_awake", "img_c_parts_awake" + ToTextPadded(view.exSkill, 2));
    ShowImage(card, "img_c_parts_bossskill_s", view.bossSkill);
    DrawMarks(view);
    // Each drawing hides the bonus, so SetPvPBonusIcon has to be called after it.
    card.SetLayerDisp(PVP_BONUS, false);
}

void CardILayoutBase::DrawMarks(const View& view) {
    GameUiObject& card = *m_RootLayout;
    using Type = eDispLeaderType;
    const bool owned = view.owner, form = view.kind == eKind::FORM;
    // In which decks the unit is. Every one compares all 64 bits of its id.
    bool marked = owned && view.store == eStore::PLAYER && m_DispLeaderType != Type::NONE;
    int64_t id = m_UnitDbid;
    // With `marked` false the decks are not asked at all and the mark is switched off.
    auto in = [&](auto& decks) { return marked && decks.CheckCharacterCoop(id); };
    ShowImage(card, "img_res_card_org_s_01", in(GameUser::Corps()));
    ShowImage(card, "img_res_card_org_s_02", in(GameUser::GvGCorps()));
    // A form view asks whether any party is out, any other view whether this unit is in one.
    ShowImage(card, "img_res_card_org_s_03",
              marked && GameUser::DispatchFlag() &&
                  (form ? GameUser::Town().IsAnyDispatch() : GameUser::Town().CheckCharacterCoop(id)));
    ShowImage(card, "img_res_card_org_s_04", marked && CharacterUtils::IsSetSupportDeck(id));
    ShowImage(card, "img_res_card_icon_helper", marked && GameUser::UserHelperId() == id);
    if (owned && m_DispLeaderType != Type::NONE) {
        bool raid = in(GameUser::RaidCorps()), tower = !form && in(GameUser::TowerCorps());
        // While the tower event runs, a unit in both decks shows the tower mark alone. In a form
        // view `tower` is false, so the raid mark stays.
        if (raid && tower && NetTowerCache::HasInstance() && NetTowerCache::Instance()->IsDuringEvent()) raid = false;
        ShowImage(card, "img_res_card_icon_raid", raid);
        if (!form) ShowImage(card, "img_res_card_icon_tower", tower);
    }
    // A form view or the type ALL asks for all three kinds of leader; any other type asks for its
    // own kind.
    auto leads = [&](Type type) { return form || m_DispLeaderType == Type::ALL || m_DispLeaderType == type; };
    ShowImage(card, "img_res_card_icon_leader",
              marked && ((leads(Type::QUEST) && IsCorpLeader()) || (leads(Type::GVG) && IsGvGLeader()) ||
                         (leads(Type::DISPATCH) && IsDispatchLeader())));
    if (owned) {
        card.SetLayerDisp(EQUIP, m_EquipIconDisp);
        for (int32_t slot = 0; slot < 3; ++slot) {
            std::string image = "img_res_card_equ_" + ToText(slot + 1) + "_";
            // Slots count from 0 and images from 1: an id of 1 or more in slot 0 picks
            // img_res_card_equ_1_on, a lower one the off image.
            card.SetTextureSlice(image + "off", image + (view.owner->UserEquipId()[slot] >= 1 ? "on" : "off"));
        }
    }
    // One filled slot of the three is enough for this mark.
    ShowImage(card, "img_c_parts_equ",
              owned && view.equipNow &&
                  (view.owner->GetEquipParam(0) || view.owner->GetEquipParam(1) || view.owner->GetEquipParam(2)));
}

// --- The line below the picture

void CardILayoutBase::SetDispLayout() {
    eDispStatusType type = m_DispStatus;
    if (type == eDispStatusType::LEVEL_TOWER_BOOST || !m_RootLayout) return;
    // Relies on the stat types standing side by side from HP to SPD. The icon's number is the
    // distance from HP, so HP itself takes the slice ending in 00; reordering the types would mix
    // up the icons.
    bool stat = type >= eDispStatusType::HP && type <= eDispStatusType::SPD;
    ShowImage(*m_RootLayout, STATUS_ICON, stat);
    if (stat)
        m_RootLayout->SetTextureSlice(STATUS_ICON,
                                      "img_c_parts_ico_status_" + ToTextPadded(type - eDispStatusType::HP, 2));
}

// Stats go into `value` and everything else into `line`. Both texts are written at the end, so the
// one not used is blanked. The caller makes sure that there is a layout and a character.
void CardILayoutBase::WriteStatus(eDispStatusType type, const Status& status) {
    using Type = eDispStatusType;
    const ParamChara& chara = *status.chara;
    const UserCharaList& unit = status.unit;
    // A given number above 0 is shown as it is; 0 means not given. Then the owned unit works the
    // stat out, or the master data if there is no owner.
    auto stat = [&](int32_t given, int32_t column) {
        return ToText(given > 0 ? given
                      : status.owner
                          ? status.owner->GetParamAddLevel(column, unit.level, unit.awaken, unit.transcends, true, true)
                          : chara.GetParamAddLevel(column, unit.level, unit.awaken, unit.transcends));
    };
    std::string line, value;
    switch (type) {
        case Type::NAME:
            line = chara.GetFullName();
            // A name of 8 units is cut to its first 6 with the ellipsis after them; one of exactly
            // 6 stays whole.
            if (Units(line) > NAME_LENGTH) line = CutUnits(line, NAME_LENGTH) + "…";
            break;
        case Type::LEVEL:
        case Type::LEVEL_TOWER_BOOST: {
            // A maximum from the caller wins, which is how levels above the table get theirs;
            // otherwise rarity and limit breaks decide.
            int32_t top = status.levelMax >= 1
                              ? status.levelMax
                              : GameParam::GetUnitLevelMaxParam(chara.GetParam(ParamChara::RARITY), unit.transcends);
            if (status.towerBoost)
                line = GameMessage::GetComMes(common_LevelNowMax,
                                              {GameMessage::GetComMes(common_TowerboostChara, {unit.level}), top});
            else
                line = GameMessage::GetComMes(common_LevelNowMax, {unit.level, top});
            break;
        }
        case Type::HP:
            value = stat(status.hp, ParamChara::HP);
            break;
        case Type::ATK:
            value = stat(status.atk, ParamChara::ATTACK);
            break;
        case Type::DEF:
            value = stat(status.def, ParamChara::DEFENSE);
            break;
        case Type::SPD:
            value = stat(status.spd, ParamChara::ACT_GAUGE_SPEED);
            break;
        case Type::KIZUNA:
            // A character without such a person leaves the line empty.
            if (auto* person = chara.GetPerson(!status.subPerson))
                line = GameMessage::GetComMes(common_TowerBond, {person->KizunaLevelNow()});
            break;
        case Type::COST:
            line = ToText(chara.GetParam(ParamChara::NEED_BP));
            break;
        case Type::TOTAL:
            line = UtilGame::GetNumberMsgComma(
                status.totalPower >= 0 ? status.totalPower : chara.GetBattlePower(unit, status.owner != nullptr));
            break;
        // NONE ends here with both texts empty, which clears the line.
        default:
            break;
    }
    m_RootLayout->SetText(0, line);
    m_RootLayout->SetText(1, value);
    m_RootLayout->SetLayerDisp(LEVEL, type == Type::LEVEL || type == Type::LEVEL_TOWER_BOOST);
}
