#include "features/pvp/PvPCorpBonusWindow.h"

#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasText.h"
#include "features/pvp/PvPMgr.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"
#include "ui/UiScrollList.h"

namespace {
enum { WINDOW, EXPLANATION, HEADINGS, FIRST_ROW };

class PvPCorpBonusWindowCharaCell : public UiScrollCell {
public:
    void Create(const ScrollValue&) override {
        m_UiObject = CreateUi("Layout/m_gacha/sub_m_gacha_dtl_02_3_layout_root");
        (m_CardI = New<CardILayout>())->SetLayout();
    }
    bool IsReady() override { return UiScrollCell::IsReady() && m_CardI->GetIsReadyLayout(); }
    void Release() override {
        UtilGame::SafeRelease(m_CardI);
        UiScrollCell::Release();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        m_UiObject->SetAddLayout("res_card_i", m_CardI->RootLayout());
        m_CardI->SetBoostIconDispFlg(true);
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const PvpCorpBonusList& bonus = **item.Get<const PvpCorpBonusList*>();
        const auto* chara = GameParam::GetCharaFromDataIdOrNull(bonus.mCharaId);
        m_UiObject->SetActive(true);
        m_CardI->SetUnitId(chara ? bonus.mCharaId : -1);
        m_CardI->SetPicture();
        m_UiObject->SetText(0, chara ? chara->GetTitleName() : "");
        m_UiObject->SetText(1, chara ? chara->GetCardName() : "");
        m_UiObject->SetTextBestFit(1, true);
        m_UiObject->SetText(2, PvPMgr::Instance()->GetCorpBonusStr(bonus.mCharaId));
        m_UiObject->SetImageDisp("lessback", bonus.bonusType == PvPMgr::ePvPDeckBonusType::DOWN);
        m_UiObject->SetText(3, ComMes(common_ShopLimit, {DateTimeExtension::ToStringYYYYMMDDHHMM(bonus.endDt)}));
        m_UiObject->SetText(5, "");
        UpdateOffset(scrollRect, offsetX, offsetY);
    }

private:
    Ptr<CardILayout> m_CardI;
};
}  // namespace

PvPCorpBonusWindowForm::PvPCorpBonusWindowForm()
    : HomeWindowForm({"m_gacha/root_m_gacha_dtl", "m_gacha/sub_m_gacha_dtl_03", "m_gacha/sub_m_gacha_dtl_01_3"}) {}

void PvPCorpBonusWindowForm::Fill() {
    Window().SetText(0, UiMes(ui_PvPCorpBonus));
    Part(EXPLANATION).SetText(0, UiMes(ui_PvPCorpBonusInfo));
    if (auto* text = Part(EXPLANATION).GetText(0)) text->SetAnchor(eTextAnchor::MIDDLE_CENTER);
    for (auto [text, words] : {std::pair{0, 123}, {1, 510}, {2, 511}}) Part(HEADINGS).SetText(text, UiMes(words));
    auto* list = CreateList<UiScrollList>();
    const float above = UiScrollCell::SizeOf(&Part(EXPLANATION)).y + UiScrollCell::SizeOf(&Part(HEADINGS)).y;
    const auto& bonuses = PvPMgr::Instance()->GetCorpBonusList();
    const auto rows = static_cast<int32_t>(bonuses.size());
    list->Initialize<PvPCorpBonusWindowCharaCell>(std::min(rows, 9), 1, 0, above, 0, 0);
}

void PvPCorpBonusWindowForm::FillList() {
    float y = 0;
    for (size_t part : {EXPLANATION, HEADINGS}) {
        Part(part).SetActive(true);
        ScrollSupport()->AddView(Part(part).Root(), 0, y);
        y += UiScrollCell::SizeOf(&Part(part)).y;
    }
    const auto* bonuses = &PvPMgr::Instance()->GetCorpBonusList();
    CreateList<UiScrollList>()->SetItemList(
        static_cast<int32_t>(bonuses->size()), [bonuses](int32_t i) -> ScrollValue { return &(*bonuses)[i]; }, true);
    if (bonuses->empty()) ScrollSupport()->SetContentHeight(y);
}
