#include "features/legion/LegionNewsWindow.h"

#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/base/Text.h"
#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuMan.h"
#include "ui/GameUiObject.h"

// --- A line

std::string LegionNewsWindowCell::CreateNewsMessage(const LegionMgr::News& news, bool type_top_flag) {
    std::string text;
    if (news.kind == LegionMgr::NEWS_KIND_FEVER_GAUGE)
        text = LegionMes(legion_Legion_Top_News_FeverGauge, {news.value});
    if (news.kind == LegionMgr::NEWS_KIND_NEWCOMER) text = LegionMes(legion_Legion_Top_News_Newcomer);
    if (news.kind == LegionMgr::NEWS_KIND_PROMOTION)
        text = LegionMes(legion_Legion_Top_News_Promotion, {LegionMgr::GetPositionName(news.value)});
    if (auto* chara =
            news.kind == LegionMgr::NEWS_KIND_GACHA ? GameParam::GetCharaFromDataIdOrNull(news.value) : nullptr)
        text = chara->GetParam(ParamChara::SPECIAL_CARD) == 1
                   ? LegionMes(legion_Legion_Top_News_Gacha2, {chara->GetRarityString(), chara->GetCardName()})
                   : LegionMes(legion_Legion_Top_News_Gacha,
                               {chara->GetRarityString(), chara->GetCardName(), chara->m_TitleName});
    text = Replace(text, " ", "\u00a0");
    return type_top_flag ? text : Replace(text, "\n", "");
}
bool LegionNewsWindowCell::IsBeginner(const LegionMgr::News& news) {
    return DateTimeExtension::GetRestTime(news.beginnerDate).ticks > 0;
}

void LegionNewsWindowCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* entry = item.Get<const LegionMgr::News*>();
    m_UiObject->SetActive(entry);
    m_UserId = entry ? (*entry)->userId : 0;
    if (entry) {
        const auto& news = **entry;
        m_UiObject->SetText(0, news.userName);
        m_UiObject->SetText(1, CreateNewsMessage(news, false));
        m_UiObject->SetTextBestFit(1, true);
        m_UiObject->SetText(2, DateTimeExtension::ToStringHHMM(news.createDt));
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(news.mCharaId))
            LayoutCache::GetIconChara(chara->GetSpineNo(), m_UiObject->GetRawImageEx("res_card_i"));
        m_UiObject->SetLayerDisp("sub_m_legion_news_log_cell_img_m_legion_beginner_icon", IsBeginner(news));
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void LegionNewsWindowCell::SetClickEvent(ClickEvent onClick) {
    m_UiObject->AfterClick(Late(this, [this, onClick] { onClick(m_UserId); }));
}

// --- The window

Ptr<HomeWindowForm> LegionNewsWindowMenuStack::CreateForm() { return New<LegionNewsWindowForm>(); }
LegionNewsWindowForm::LegionNewsWindowForm()
    : HomeWindowForm({"m_legion_news_win/root_m_legion_news_win"}, "root_m_legion_news_win_set_c_win_l"),
      m_NewsList(LegionMgr::LegionNewsList()) {}

void LegionNewsWindowForm::Fill() {
    constexpr int32_t CELLS = 10;
    Window().SetText(2, LegionMes(legion_Legion_News_Title));
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<LegionNewsWindowCell>(CELLS, 1, 0, 0, 0, 0);
}
void LegionNewsWindowForm::FillList() {
    m_List->SetOnClickEevnt(
        Late(this, [this](const ScrollValue& userId) { OnClickCharaIcon(*userId.Get<int64_t>()); }));
    m_List->SetItemList(
        static_cast<int32_t>(m_NewsList.size()), [this](int32_t i) -> ScrollValue { return &m_NewsList[i]; }, true);
}

void LegionNewsWindowForm::OnClickCharaIcon(int64_t userId) {
    if (m_ProfileOpen || userId == 0) return;
    m_ProfileOpen = true;
    Window().SetInOutAnimOutReq();
    OpenPlayerProfile(userId);
}
void LegionNewsWindowForm::Cont() {
    if (!m_ProfileOpen || !MenuMan::IsCurrentMenuType<LegionNewsWindowMenuStack>()) return;
    m_ProfileOpen = false;
    Window().SetInOutAnimInReq();
}
