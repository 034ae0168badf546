#include "features/gvg/lobby/MenuGvGTopHistory.h"

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGTopResultStackTypes.h"
#include "features/gvg/lobby/GvGSides.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;
using Outcome = GvGBtlStateTypes::eGvGBtlResult;

// --- A battle

void MenuGvGTopHistoryCell::Create(const ScrollValue& option) {
    if (auto* way = option.Get<bool>()) m_isDetailBtn = *way;
    Add("m_gvg_top/sub_m_gvg_top_record_00");
    m_LayoutGuild = Add("m_gvg_top/sub_m_gvg_top_unit_vs");
    m_UiObject->AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == Btn::Btn00 && m_OnClick && m_History) m_OnClick(m_History);
    }));
}
void MenuGvGTopHistoryCell::Ready() {
    m_UiObject->SetAddView(m_LayoutGuild, "sub_m_gvg_top_record_00_m_gvg_top_unit_vs_00");
    m_UiObject->SetBtnText(Btn::Btn00, UiMes(ui_GvGHistory001));
}

void MenuGvGTopHistoryCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    m_History = *item.Get<const GvGHistory::History*>();
    const auto& day = *m_History;
    const bool fought = day.sallyStatus != Outcome::NONE;
    m_UiObject->SetActive(true);
    m_UiObject->SetText(3, ComMes(common_GvGTopHistoryRoundNo, {day.round}));
    m_UiObject->SetText(4, ComMes(common_GvGTopHistoryTime, {day.startDt.Hour(), ToTextPadded(day.startDt.Minute(), 2),
                                                             day.endDt.Hour(), ToTextPadded(day.endDt.Minute(), 2)}));
    constexpr const char *MARK = "img_m_gvg_top_situ_07", *DRAW = "sub_m_gvg_top_record_00_img_m_gvg_top_situ_05";
    m_UiObject->SetLayerDisp("sub_m_gvg_top_record_00_img_m_gvg_top_situ_07",
                             day.sallyStatus == Outcome::WIN || day.sallyStatus == Outcome::LOSE);
    m_UiObject->SetLayerDisp(DRAW, day.sallyStatus == Outcome::DRAW);
    if (day.sallyStatus == Outcome::LOSE) m_UiObject->SetTextureSlice(MARK, "img_m_gvg_top_situ_08");
    if (day.sallyStatus == Outcome::WIN) m_UiObject->SetTextureSlice(MARK, MARK);
    m_UiObject->SetButtonVisible(Btn::Btn00, fought);
    if (fought) m_UiObject->SetButtonForceOff(Btn::Btn00, m_isDetailBtn);

    auto& ui = *m_LayoutGuild;
    const auto show = [&](eGvGSide which, GvGSide side) {
        if (!fought) side.emblem = side.chara = 0;
        ShowGvGSide(ui, which, side, GvGSideLook::HISTORY);
    };
    show(eGvGSide::OWNER,
         {day.allyGuildName, day.allyPoint, day.allyPointMax, day.allyGuildRank, day.allyEmblemId, day.allyMCharaId});
    show(eGvGSide::ENEMY, {day.enemyGuildName, day.enemyPoint, day.enemyPointMax, day.enemyGuildRank, day.enemyEmblemId,
                           day.enemyMCharaId, day.enemyGuildId});
    UpdateOffset(scrollRect, offsetX, offsetY);
}

// --- All of them

void MenuGvGTopHistory::InitLayout() {
    const auto& days = m_GvGHistory.HistoryList;
    const DateTime yesterday =
        (days.empty() ? GvGBtlStateContext::GetNow() : days[0].startDt) - TimeSpan::FromMinutes(24 * 60);
    m_YMDPrev = DateTimeExtension::ToIntYYYYMMDD(yesterday);
    auto& ui = Ui();
    ui.SetText(0, ComMes(common_GvGTopHistoryTitle1));
    ui.SetText(1, ComMes(common_GvGTopHistoryTitle2));
    ui.SetText(2, ComMes(common_CWinHdText61));
    ui.SetBtnText(Btn::Btn00, ComMes(common_GvGTopHistoryDate, {yesterday.Month(), yesterday.Day(), 1}));
    ui.SetBtnText(Btn::Btn01, ComMes(common_GvGTopHistoryDate, {yesterday.Month(), yesterday.Day(), 2}));
    ui.SetButtonForceOff(Btn::Btn00, m_isDetailBtn && m_GvGHistory.IsExistYDay1stLog);
    ui.SetButtonForceOff(Btn::Btn01, m_isDetailBtn && m_GvGHistory.IsExistYDay2ndLog);
    CreateList<MenuGvGTopHistoryCell>(4, 1, 0, m_isDetailBtn);
    SetOnClick(Late(this, [this](const ScrollValue& item) {
        const auto& day = **item.Get<const GvGHistory::History*>();
        RequestTransitonResult(day.YMD, day.round);
    }));
    SetItems(static_cast<int32_t>(days.size()), [&days](int32_t i) -> ScrollValue { return &days[size_t(i)]; });
}

void MenuGvGTopHistory::Pressed(eUiBtnType type) {
    if (type == Btn::Btn00 || type == Btn::Btn01) RequestTransitonResult(m_YMDPrev, type == Btn::Btn00 ? 1 : 2);
}
void MenuGvGTopHistory::RequestTransitonResult(int32_t ymd, int32_t round) {
    if (!IsOpen()) return;
    m_YMD = ymd, m_Round = round;
    Close();
}
void MenuGvGTopHistory::Closed() {
    if (m_Round)
        SceneHome::Transition(SceneHome::SceneTab::SCENE_GVG_RESULT,
                              New<MenuGvGTopResultStackTypes::TransitionArg>(m_YMD, m_Round));
}
