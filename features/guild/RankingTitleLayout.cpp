#include "features/guild/RankingTitleLayout.h"

#include "data/messages/GameMessage.h"
#include "game/UtilGame.h"

namespace {
constexpr int32_t MES_TITLE = 2492;  // the dated text; those of the titles follow
struct Panel {
    const char *frame, *color;
};
constexpr Panel PANELS[RankingTitleLayout::ePanelType::NUM] = {
    {"", ""},          {"_01", "fae979"}, {"_01", "fae979"}, {"_01", "fae979"},
    {"_02", "e6e6e6"}, {"_03", "e7cbc0"}, {"_04", "e0e0e0"},
};
}  // namespace

void RankingTitleLayout::Create(bool dateFlg, int32_t year, int32_t month) {
    m_DateFlag = dateFlg;
    SetDate(year, month);
    m_UiObj = GameUiObject::Create(dateFlg ? LAYOUT_L_PATH : LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
}
void RankingTitleLayout::SetDate(int32_t year, int32_t month) {
    if (m_DateFlag) m_Year = year, m_Month = month;
}
void RankingTitleLayout::SetConnectView(GameUiObject* parent, const std::string& exid, const std::string& parent_exid) {
    if (parent) parent->SetAddView(m_UiObj, exid, parent_exid);
}
void RankingTitleLayout::SetRelease() { UtilGame::SafeRelease(m_UiObj); }

void RankingTitleLayout::SetTitle(int32_t titleNo, int32_t year, int32_t month) {
    m_panelId = CheckRankingTitle(titleNo) ? titleNo - ID_START_NO + 1 : 0;
    SetDate(year, month);
    SetFrame(m_panelId);
    SetTitle(static_cast<ePanelType>(m_panelId));
}
void RankingTitleLayout::SetFrame(int32_t fNo) {
    if (!m_UiObj) return;
    const bool known = fNo > 0 && fNo < ePanelType::NUM;
    m_UiObj->SetActive(known);
    const std::string name = m_DateFlag ? "img_c_parts_league_reward_l" : "img_c_parts_league_reward";
    if (known) m_UiObj->SetTextureSlice(name, name + PANELS[fNo].frame);
}
void RankingTitleLayout::SetTitle(ePanelType titlePanel) {
    std::string text = titlePanel == ePanelType::NONE ? std::string() : GameMessage::GetComMes(MES_TITLE + titlePanel);
    if (m_DateFlag) text = GameMessage::GetComMes(MES_TITLE, {m_Year, m_Month, text});
    const std::string color = PANELS[m_panelId].color;
    SetTitle(color.empty() ? text : "<color=#" + color + ">" + text + "</color>");
}
void RankingTitleLayout::SetTitle(const std::string& titleName) {
    if (m_UiObj) m_UiObj->SetText(0, titleName);
}
