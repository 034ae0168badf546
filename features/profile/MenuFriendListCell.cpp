#include "features/profile/MenuFriendListCell.h"

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/profile/MenuBaseFriendList.h"
#include "features/profile/MenuFormFriendList.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = MenuFriendListCell::eFriendListCellBtn_;

namespace {
constexpr const char* PANEL = "sub_mw_list_panel_fri_set_mw_list_panel_fri";
constexpr std::pair<int32_t, int32_t> BUTTON_TEXTS[] = {{Btn::FOLLOW_R, 334},
                                                        {Btn::FOLLOW_L, 334},
                                                        {Btn::FOLLOW_RELEASE, 336},
                                                        {Btn::FOLLOWER_RELEASE, 335},
                                                        {Btn::BLOCK_RELEASE, 337}};
eUiBtnType Type(int32_t button) { return static_cast<eUiBtnType>(button); }
}  // namespace

void MenuFriendListCell::Create(const ScrollValue& option) {
    if (auto* form = option.Get<Ref<MenuFormFriendList>>()) m_Form = *form;
    m_UiObject = CreateUi("Layout/mw_list/sub_mw_list_panel_fri_layout_root");
    for (auto [button, text] : BUTTON_TEXTS) m_UiObject->SetBtnText(Type(button), UiMes(text));
    m_UiObject->AfterClick([self = Ref<MenuFriendListCell>(this)](UiButtonAnimeBase*, auto& args) {
        if (self && self->m_Form && self->m_FollowValue.m_List)
            self->m_Form->CallbackPanelBtnAnimEnd(args.BtnType(), self->m_FollowValue.m_List);
    });
}

void MenuFriendListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* value = item.Get<FollowValue>();
    if (!value) return;
    m_FollowValue = *value;
    const sBaseFollowList& user = *value->m_List;
    auto& panel = *m_UiObject;
    if (auto* chara = GameParam::GetCharaFromDataIdOrNull(user.mCharaId))
        LayoutCache::GetIconChara(chara->GetSpineNo(), panel.GetRawImageEx("res_card_i"));
    panel.SetText(0, user.userName);
    panel.SetText(2, ComMes(common_FriendPanelLv, {user.playerLevel}));
    panel.SetText(3, user.guildName);
    panel.SetText(4, ComMes(common_GuildLastLogin));
    panel.SetText(5, LastAccessDateTimeString(GameClock::ServerNow() - user.lastAccessDate));
    panel.SetText(6, ComMes(common_AffiliationGuildName));
    panel.SetText(8, ComMes(common_FriendCharaLv, {user.level, user.levelMax}));
    ShowMarks();
    UpDataPanelButton();
    panel.SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void MenuFriendListCell::ShowMarks() {
    const sBaseFollowList& user = *m_FollowValue.m_List;
    const auto show = [&](const char* image, bool shown, const std::string& slice = {}) {
        m_UiObject->SetImageDisp(image, shown);
        if (shown && !slice.empty()) m_UiObject->SetTextureSlice(image, slice);
    };
    const bool sameGuild = user.guildId != 0 && user.guildId == MenuStackFirendList::m_PlayerGuildId;
    show("img_c_parts_ico_fri", sameGuild, "img_c_parts_ico_uni");
    show("img_c_parts_ico_uni", user.eachOtherFlag == 1, "img_c_parts_ico_follow");
    show("img_c_parts_new", user.newFlg);
    show("guildsign", !user.guildName.empty());
    show("img_c_parts_vip_icon", true, "img_c_parts_vip_icon_" + ToTextPadded(user.vipOverlapNum, 2));
    const std::string legion = ToText(user.legionId);
    for (const std::string sign : {"img_m_legion_name_", "img_m_legion_symbol_icon_"})
        show((sign + "1").c_str(), user.legionId >= 1, sign + legion);
}

void MenuFriendListCell::UpDataPanelButton() {
    const bool full = std::ssize(*GameUser::m_FollowList) >= GameDefine::MaxFollowCount();
    const bool canFollow = !full && !GameUser::IsUserFollow(m_FollowValue.m_List->userId);
    static constexpr std::initializer_list<int32_t> SHOWN[] = {
        {Btn::FOLLOW_RELEASE}, {Btn::FOLLOWER_RELEASE, Btn::FOLLOW_L}, {Btn::BLOCK_RELEASE}, {Btn::FOLLOW_R}};
    for (auto [type, text] : BUTTON_TEXTS) {
        auto* button = m_UiObject->GetButton(Type(type));
        if (!button) continue;
        const auto& shown = SHOWN[m_FollowValue.m_Type];
        button->SetVisible(std::find(shown.begin(), shown.end(), type) != shown.end());
        const bool follows = type == Btn::FOLLOW_L || type == Btn::FOLLOW_R;
        button->ForceOff(canFollow || !follows);
    }
}

void MenuFriendListCell::AllButtonTouchSet(bool enable) {
    if (m_UiObject) m_UiObject->SetRaycastTargetTemp(enable);
}
void MenuFriendListCell::WaitForInAnim() {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(PANEL, "s_00", "s_00", false);
}
void MenuFriendListCell::StartInAnim() {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(PANEL, "s_00", "e_00", false);
}
void MenuFriendListCell::StartOutAnim() {
    if (m_UiObject) m_UiObject->SetSibilingLayerAnime(PANEL, "s_02", "e_02", false);
}

std::string MenuFriendListCell::LastAccessDateTimeString(TimeSpan ago) {
    if (ago.Days() >= 365) return ComMes(common_GuildYearsAgo, {ago.Days() / 365});
    if (ago.Days() >= 30) return ComMes(common_GuildMonthAgo, {ago.Days() / 30});
    if (ago.Days() >= 1) return ComMes(common_GuildDaysAgo, {ago.Days()});
    if (ago.Hours() >= 1) return ComMes(common_GuildHoursAgo, {ago.Hours()});
    if (ago.Minutes() >= 1) return ComMes(common_GuildMinutesAgo, {ago.Minutes()});
    return ComMes(common_GuildSecondsAgo, {std::max(ago.Seconds(), 0)});
}
