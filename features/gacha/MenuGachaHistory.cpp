#include "features/gacha/MenuGachaHistory.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/gacha/GachaComs.h"
#include "features/shop/MenuShopHistory.h"
#include "features/shop/ShopRoll.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/AskServer.h"
#include "presentation/CardItemLayout.h"

using Line = GachaHistoryLayoutForm::Line;

namespace {
void ShowBack(GameUiObject& row, int32_t index) {
    row.SetTextureSlice("layer", index % 2 == 0 ? "img_m_store_dia_log_panel_01" : "img_m_store_dia_log_panel_02",
                        "img_m_store_dia_log_panel_01");
}
void SetFitting(GameUiObject& ui, int32_t text, const std::string& shown, int32_t length) {
    ui.SetTextBestFit(text, Units(shown) > length, 24, 14);
    ui.SetText(text, shown);
}

// A draw; its button tells what it brought.
class GachaHistoryCell : public UiScrollCell {
public:
    struct sArgument {
        int32_t index;
        const Line* data;
    };
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_store/sub_m_store_gacha_log_panel_layout_root");
        (m_ItemLayout = New<CardItemLayout>())->SetLayout();
    }
    bool IsReady() override { return UiScrollCell::IsReady() && m_ItemLayout->GetIsReadyLayout(); }
    void Release() override {
        UiScrollCell::Release();
        if (m_ItemLayout) m_ItemLayout->ReleaseLayout();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        m_ItemLayout->SetRenderFlgRare(false);
        m_ItemLayout->SetRaycastTarget(false);
        m_UiObject->SetAddLayout("res_card_item", m_ItemLayout->RootLayout());
        m_UiObject->SetBtnText(eUiBtnType::Btn00, UiMes(ui_GachaHistoryBtnText02));
        m_UiObject->OnClick(Late(this, [this] {
            if (m_Click && m_Shown) m_Click(ScrollValue(m_Shown));
        }));
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void SetClickEvent(ClickEvent click) override { m_Click = std::move(click); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const auto* argument = item.Get<sArgument>();
        if (!argument) return;
        m_Shown = argument->data;
        const Line& draw = *m_Shown;
        ShowBack(*m_UiObject, argument->index);
        m_UiObject->SetText(0, draw.execDt.ToText("yyyy/MM/dd"));
        m_UiObject->SetText(1, draw.execDt.ToText("H:mm:ss"));
        SetFitting(*m_UiObject, 2, draw.gachaName, 14);
        m_UiObject->SetText(3, ComMes(common_DrawnTimes, {std::max(draw.gachaCount, 0)}));
        m_UiObject->SetText(4, draw.useCost >= 1
                                   ? ComMes(common_TimesCount, {UtilGame::GetNumberMsgComma(draw.useCost)})
                                   : ComMes(common_HistoryFree));
        m_UiObject->SetActive(true);
        m_ItemLayout->SetRewardItem(draw.useItemId != 0 ? eRewardKind::ITEM : eRewardKind::MAG_STONE, draw.useItemId);
        m_ItemLayout->SetPicture();
        m_ItemLayout->RootLayout()->SetActive(draw.useCost >= 1);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }

private:
    const Line* m_Shown = nullptr;
    ClickEvent m_Click;
    Ptr<CardItemLayout> m_ItemLayout;
};

class GachaHistoryDetailCell : public UiScrollCell {
public:
    struct sArgument {
        int32_t index;
        NetGachaGetGachaLog::sRewardList data;
    };
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_store/sub_m_store_gacha_dtl_panel_layout_root");
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const auto* argument = item.Get<sArgument>();
        if (!argument) return;
        const auto& reward = argument->data;
        const auto* chara =
            reward.kind == eRewardKind::CHARA ? GameParam::GetCharaFromDataIdOrNull(reward.value) : nullptr;
        const std::string name = chara ? chara->GetTitleName() + "　" + chara->GetCardName()
                                       : GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, true);
        ShowBack(*m_UiObject, argument->index);
        m_UiObject->SetText(0, ToTextPadded(argument->index + 1, 2));
        m_UiObject->SetText(1, chara ? chara->GetRarityString() : "");
        SetFitting(*m_UiObject, 2, name, 19);
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
};

class GachaHistoryDetailLayoutForm : public HomeWindowForm {
public:
    explicit GachaHistoryDetailLayoutForm(Line draw)
        : HomeWindowForm({"m_store/root_m_store_gacha_dtl"}), m_Draw(std::move(draw)) {}

protected:
    void Fill() override {
        Window().SetText(0, m_Draw.execDt.ToText("yyyy/MM/dd"));
        Window().SetText(1, m_Draw.execDt.ToText("H:mm:ss"));
        SetFitting(Window(), 2, m_Draw.gachaName, 14);
        for (auto [text, message] : {std::pair{4, 2456}, {5, 2457}, {6, 2458}, {7, 2447}})
            Window().SetText(text, ComMes(message));
        m_List = CreateList<UiScrollList>();
        m_List->Initialize<GachaHistoryDetailCell>(GachaHistoryLayoutForm::CELL_MAX, 1, 0, 0, 0, 0);
    }
    void FillList() override {
        m_List->SetItemList(
            static_cast<int32_t>(m_Draw.rewardList.size()),
            Late(this,
                 [this](int32_t i) -> ScrollValue {
                     return GachaHistoryDetailCell::sArgument{i, m_Draw.rewardList[static_cast<size_t>(i)]};
                 }),
            true);
        m_List->SetEnableScrollH(false);
    }

private:
    const Line m_Draw;
    Ref<UiScrollList> m_List;
};

class GachaHistoryRollLayoutForm : public HomeWindowForm {
public:
    GachaHistoryRollLayoutForm(int32_t back, GachaHistoryRollStack::Decided decided)
        : HomeWindowForm({"m_store/root_m_store_period_roll", "m_store/sub_m_store_roll_scr_01"}),
          m_Back(back),
          m_Decided(std::move(decided)) {}
    void ContRelease() override {
        if (m_Wheel) m_Wheel->Release();
        HomeWindowForm::ContRelease();
    }

protected:
    static constexpr int32_t LATEST = GachaHistoryLayoutForm::LATEST;
    void Fill() override {
        enum eText { HEADER = 15 };
        Window().SetText(HEADER, ComMes(common_CWinCommonHdText39));
        Window().SetBtnText(eUiBtnType::Decide, UiMes(ui_ShopRollDecide));
        Window().SetBtnText(eUiBtnType::Cancel, UiMes(ui_ShopRollCancel));
        Window().SetAddView(&Part(1), "sub_m_store_roll_scr_01");
        Part(1).SetActive(true);
        m_Wheel = New<ShopWheel>(Part(1), [](int32_t value) {
            return MenuShopHistory::GetMonthText(value + LATEST, GameClock::ServerNow());
        });
    }
    void Cont() override {
        if (!m_Wheel->IsReady()) return;
        if (m_Wheel->Count() == 0) {
            // These are kept a year shorter than what the shop tells.
            m_Wheel->SetCount(MenuShopHistory::MonthsOffered(GameClock::ServerNow().AddMonths(-12)) + 2);
            m_Wheel->SetValue(m_Back - LATEST);
        }
        if (m_Wheel->Cont()) GameSound::Instance()->PlaySeSys(eSeSys::TAB_SELECT);
    }
    void PushBtn(eUiBtnType type) override {
        if (type != eUiBtnType::Decide && type != eUiBtnType::Cancel) return;
        if (type == eUiBtnType::Decide)
            Gone = [decided = m_Decided, back = m_Wheel->Value() + LATEST] { decided(back); };
        Close();
    }

private:
    const int32_t m_Back;
    const GachaHistoryRollStack::Decided m_Decided;
    Ptr<ShopWheel> m_Wheel;
};
}  // namespace

void MenuGachaHistoryStack::ComInsert() {
    ComCreate<GachaGetGachaLogCom>()->SetArgment(
        {}, 1, Late(this, [this](const GachaHistoryLayoutForm::Log& reply) { m_First = reply; }));
}
Ptr<HomeWindowForm> MenuGachaHistoryStack::CreateForm() { return New<GachaHistoryLayoutForm>(m_First); }
Ptr<HomeWindowForm> GachaHistoryDetailStack::CreateForm() { return New<GachaHistoryDetailLayoutForm>(m_Draw); }
Ptr<HomeWindowForm> GachaHistoryRollStack::CreateForm() { return New<GachaHistoryRollLayoutForm>(m_Back, m_Decided); }

// --- The list

GachaHistoryLayoutForm::GachaHistoryLayoutForm(const Log& first) : HomeWindowForm({"m_store/root_m_store_gacha_log"}) {
    m_Pages[0].assign(first.gachaLogList.begin(), first.gachaLogList.end());
    m_PageMax = std::max(first.maxPage, 1);
}

void GachaHistoryLayoutForm::Fill() {
    for (auto [text, message] : {std::pair{0, 2446}, {4, 2450}, {5, 2449}, {6, 2451}, {7, 2452}, {8, 2447}})
        Window().SetText(text, ComMes(message));
    Window().SetBtnText(eUiBtnType::Btn04, UiMes(ui_GachaHistoryTerm));
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<GachaHistoryCell>(CELL_MAX, 1, 0, 0, 0, 0);
}
void GachaHistoryLayoutForm::FillList() {
    m_List->SetOnClickEevnt([](const ScrollValue& draw) {
        MenuMan::MenuStackPush(New<GachaHistoryDetailStack>(**draw.Get<const Line*>()));
    });
    ShowPage();
}

void GachaHistoryLayoutForm::ShowPage() {
    const auto& lines = m_Pages[m_Page];
    m_List->SetItemList(
        static_cast<int32_t>(lines.size()),
        [&lines](int32_t i) -> ScrollValue {
            return GachaHistoryCell::sArgument{i, &lines[static_cast<size_t>(i)]};
        },
        true);
    m_List->SetEnableScrollH(false);
    Window().SetText(1, MenuShopHistory::GetMonthText(m_TimeSetting, GameClock::ServerNow()));
    Window().SetText(2, ComMes(common_NowAndMax, {m_Page + 1, m_PageMax}));
    Window().SetText(3, lines.empty() ? ComMes(common_NothingDrawnInTerm) : "");
    for (eUiBtnType type : {eUiBtnType::Btn00, eUiBtnType::Btn02}) Window().SetButtonVisible(type, m_PageMax > 1);
}

void GachaHistoryLayoutForm::PushBtn(eUiBtnType type) {
    if (type == eUiBtnType::Btn04)
        MenuMan::MenuStackPush(
            New<GachaHistoryRollStack>(m_TimeSetting, Late(this, &GachaHistoryLayoutForm::MonthChosen)));
    if (type != eUiBtnType::Btn00 && type != eUiBtnType::Btn02) return;
    const int32_t page = (m_Page + (type == eUiBtnType::Btn02 ? 1 : m_PageMax - 1)) % m_PageMax;
    if (!m_Pages.contains(page)) return Request(page);
    m_Page = page;
    ShowPage();
}
void GachaHistoryLayoutForm::MonthChosen(int32_t back) {
    m_TimeSetting = back;
    Request(0);
}

void GachaHistoryLayoutForm::Request(int32_t page) {
    AskServer<NetGachaGetGachaLog>(
        {.ym = MenuShopHistory::MonthKey(m_TimeSetting, GameClock::ServerNow()), .page = page + 1}, this,
        [this, month = m_TimeSetting, page](const Log& reply) { PageCame(month, page, reply); });
}
// The first page of another month takes the place of all that were there.
void GachaHistoryLayoutForm::PageCame(int32_t month, int32_t page, const Log& reply) {
    if (month != m_TimeSetting) return;
    if (page == 0) {
        m_Pages.clear();
        m_PageMax = std::max(reply.maxPage, 1);
    }
    m_Pages[page].assign(reply.gachaLogList.begin(), reply.gachaLogList.end());
    m_Page = page;
    ShowPage();
}
