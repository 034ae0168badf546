#include "features/gvg/lobby/GvGTopWindows.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/MenuGuildTypes.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "framework/util/MessageBank.h"
#include "framework/util/Utility.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;
using State = GvGBtlStateContext;

// --- Orders

void MenuGvGTopOrderSettingGoureiCell::Create(const ScrollValue&) {
    Add("m_gvg_top/sub_m_gvg_top_go");
    m_SubLayoutLock = Add("m_gvg_top/sub_m_gvg_top_lock");
}
void MenuGvGTopOrderSettingGoureiCell::Ready() {
    m_UiObject->SetAddView(m_SubLayoutLock, "sub_m_gvg_top_go_m_gvg_top_lock_00");
}

int32_t MenuGvGTopOrderSettingGoureiCell::RankOf(int32_t index) {
    constexpr int32_t ONE_MORE_ORDER = 7;
    using Data = GameParam::eGuildRankData;
    int32_t rank = 0, counted = 0;
    for (const auto& row : GameParam::GetGuildRankAllData())
        if (row[Data::EFFECT_TYPE] == ONE_MORE_ORDER && counted++ < index - 1) rank = row[Data::RANK];
    return rank;
}

void MenuGvGTopOrderSettingGoureiCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX,
                                            float offsetY) {
    const auto& [index, order] = *item.Get<GoureiValue>();
    m_UiObject->SetActive(order);
    if (order) {
        const bool open = index < State::Instance()->UnlockOrderNum;
        const int32_t rank = index < 2 ? open : RankOf(index);
        const auto shade = [&](const std::string& text) {
            return open ? text : ComMes(common_NoneTextColor, {Utility::RemoveRichTextTag2(text)});
        };
        m_SubLayoutLock->SetImageDisp("img_m_gvg_top_lock_2", !open);
        m_SubLayoutLock->SetText(0, open ? "<color=#ffffff>" + ToText(rank) + "</color>" : ToText(rank));
        m_UiObject->SetImageDisp("res_hg_0000_a", open);
        if (open)
            LayoutCache::GetIconOugi(order->GetParam(ParamOugi::eParam::ICON_NO),
                                     m_UiObject->GetRawImageEx("res_hg_0000_a"));
        m_UiObject->SetText(3, shade(ComMes(common_OrderCount, {order->m_Name})));
        m_UiObject->SetText(
            4, ComMes(open ? common_Font_Color_FFE400 : common_NoneTextColor, {order->GetParamNeedPoint(1)}));
        m_UiObject->SetText(5, shade(order->GetContent(1)));
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void MenuGvGTopOrderSetting::InitLayout() {
    const int32_t count = GameParam::GetGoureiCount();
    auto& ui = Ui();
    ui.SetText(0, ComMes(common_OrdersUsable));
    ui.SetText(1, ComMes(common_OrdersHint));
    ui.SetText(2, State::Instance()->UnlockOrderNum < count ? ComMes(common_OrdersByLevel) : "");
    ui.SetText(12, ComMes(common_Orders));
    ui.SetBtnText(Btn::Ok, UiMes(ui_OK));
    if (auto* ok = ui.GetButton(Btn::Ok)) ok->SetOnClickSeReq(eSeSys::IMPORTANT);
    for (auto type : {Btn::Decide, Btn::Cancel}) ui.SetButtonVisible(type, false);
    CreateList<MenuGvGTopOrderSettingGoureiCell>(count);
    SetItems(count, [](int32_t i) -> ScrollValue {
        return MenuGvGTopOrderSettingGoureiCell::GoureiValue{i, GameParam::GetGoureiOugi(i + 1)};
    });
}
void MenuGvGTopOrderSetting::Pressed(eUiBtnType type) {
    if (type == Btn::Ok) Close();
}

// --- Times

void MenuGvGTopTimeSetting::InitLayout() {
    auto& ui = Ui();
    ui.SetText(9, ComMes(common_TimeSlot));
    ui.SetText(0, ComMes(common_GuildBattleTimes));
    ui.SetText(1, ComMes(common_NoonTimeFixed));
    ui.SetText(2, ComMes(common_ChooseEveningTime));
    ui.SetBtnText(Btn::Decide, UiMes(ui_DialogDecide));
    ui.SetBtnText(Btn::Cancel, UiMes(ui_DialogCancel));
    const State& state = *State::Instance();
    for (int32_t i = 0; i < OPTIONS; ++i) {
        const bool offered = i < std::ssize(state.GvGDt2List);
        ui.SetText(6 + i, offered ? state.GvGDt2List[size_t(i)].start + "～" + state.GvGDt2List[size_t(i)].end : "");
        for (int32_t button : {Btn::Btn08 + 2 * i, Btn::Btn09 + 2 * i}) {
            const auto type = static_cast<eUiBtnType>(button);
            ui.SetButtonVisible(type, offered);
            if (auto* face = ui.GetButton(type)) face->SetOnClickSeReq(eSeSys::CHECKBOX_CHECK);
        }
    }
    m_GvGDtType1 = state.DTType1st;
    m_GvGDtType2 = state.DTType2nd;
    const auto chosen = std::ranges::find(state.GvGDt2List, state.DTType2nd, &State::GvGDtList::type);
    SetTime2nd(static_cast<int32_t>(chosen - state.GvGDt2List.begin()) + 1);
}

void MenuGvGTopTimeSetting::SetTime1st(int32_t place) {
    const auto& times = State::Instance()->GvGDt1List;
    if (place <= std::ssize(times)) m_GvGDtType1 = static_cast<int16_t>(times[size_t(place - 1)].type);
}
void MenuGvGTopTimeSetting::SetTime2nd(int32_t place) {
    const auto& times = State::Instance()->GvGDt2List;
    if (place <= std::ssize(times)) m_GvGDtType2 = static_cast<int16_t>(times[size_t(place - 1)].type);
    for (int32_t i = 0; i < OPTIONS; ++i)
        Ui().SetButtonVisible(static_cast<eUiBtnType>(Btn::Btn08 + 2 * i), i == place - 1);
}

void MenuGvGTopTimeSetting::Pressed(eUiBtnType type) {
    if (type == Btn::Decide || type == Btn::Btn01) {
        using Post = MenuGuildTypes::ePostType;
        if (GameUser::m_GuildPost != Post::BOSS && GameUser::m_GuildPost != Post::UNDER_BOSS)
            return Tell(ComMes(common_GuildBossAndUnderBossMes_2));
        if (m_EndFunc) m_EndFunc(m_GvGDtType1, m_GvGDtType2);
        return Close();
    }
    if (type >= Btn::Btn02 && type <= Btn::Btn07) SetTime1st((type - Btn::Btn02) / 2 + 1);
    if (type >= Btn::Btn08 && type <= Btn::Btn13) SetTime2nd((type - Btn::Btn08) / 2 + 1);
}

// --- Rounds

void MenuGvGTopRoundEffect::InitLayout() {
    enum eStatus { UNDECIDED, OWN_MET, ENEMY_MET, NOBODY };
    enum ePattern { SHOW_ALL, NO_TITLE, NO_TEXT, NOTHING };
    auto& ui = Ui();
    ui.SetText(15, ComMes(common_TaskOfToday));
    ui.SetText(0, ComMes(common_TaskHint));
    const auto& effects = State::Instance()->RoundEffectList;
    for (int32_t i = 0; i < std::ssize(effects); ++i) {
        const auto& effect = effects[size_t(i)];
        const int32_t round = effect.Num >= 1 && effect.Num <= 3 ? effect.Num : i + 1;
        std::string title = ComMes(1535 + round), task = ComMes(common_NoTask), skill = task;
        const std::string own = "img_m_gvg_top_odai_" + ToTextPadded(i + 1, 2), enemy = own + "_e";
        const bool decided = effect.ID >= 1 && effect.Status >= OWN_MET && effect.Status <= NOBODY;
        ui.SetImageDisp(own, decided);
        ui.SetImageDisp(enemy, decided);
        if (decided) {
            ui.SetTextureSlice(own,
                               effect.Status == OWN_MET ? "img_m_gvg_top_odai_success" : "img_m_gvg_top_odai_miss");
            ui.SetTextureSlice(
                enemy, effect.Status == ENEMY_MET ? "img_m_gvg_top_odai_success_e" : "img_m_gvg_top_odai_miss_e");
        }
        if (effect.ID >= 1) {
            auto* row = GameParam::GetGvGRoundEffect(effect.ID);
            auto* ougi = GameParam::GetOugiFromDataIdOrNull(effect.secretSkillId);
            task = row ? MessageBank::AddMessageSubstitution(row->m_Name, {effect.Value}) : "";
            skill = ougi ? ougi->GetContent(1) : "";
        }
        if (effect.Status == UNDECIDED && (effect.displayPattern == NO_TITLE || effect.displayPattern == NOTHING))
            title = "　 ";
        if (effect.Status == UNDECIDED && (effect.displayPattern == NO_TEXT || effect.displayPattern == NOTHING))
            task = skill = ComMes(common_Unknown);
        ui.SetText(4 * i + 1, title + " " + task);
        ui.SetText(4 * i + 3, ComMes(common_TaskReward) + " " + skill);
    }
}
