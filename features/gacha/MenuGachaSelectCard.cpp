#include "features/gacha/MenuGachaSelectCard.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "features/home/PopVoteMenu.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardILayout.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Kind = MenuGachaSelectCardStack::Kind;

namespace {
// One to choose, with the stars that it comes with.
class GachaSelectListCell : public VotePanelCharaCell {
public:
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const auto* const* card = item.Get<const MenuGachaSelectCardStack::Card*>();
        if (!card) return;
        VotePanelCharaCell::Show(scrollRect, (*card)->value, offsetX, offsetY);
        CardRank(*GameParam::GetCharaFromDataId((*card)->value), (*card)->awaken)
            .Draw(*m_CardLayout->RootLayout(), CardRank::eSize::ICON);
    }
};
}  // namespace

void MenuGachaSelectCardStack::MenuInsert() {
    MenuCreate<MenuGachaSelectCard>()->m_Stack = this;
    MenuCreate<MenuUiStatusUnit>();
}
void MenuGachaSelectCardStack::End(const Card* card) {
    const Ptr<MenuGachaSelectCardStack> held = this;
    const auto chosen = std::exchange(m_Chosen, nullptr);
    if (!chosen) return;
    MenuMan::MenuStackPop(this);
    chosen(card);
}

void MenuGachaSelectCard::ResInsert() {
    constexpr int32_t FIRST_MODEL = 5;
    m_Res = ResCreate<GachaSelectCardRes>();
    if (m_Stack && IsFirstDrawGuided()) {
        const auto count = static_cast<int32_t>(m_Res->m_LargeCards = m_Stack->m_SelectCardList.size());
        m_CardLRes = ResCreate<CardLLayoutRes>();
        m_CardLRes->Setup("Layout/res_card/Resources/sub_res_card_l_layout_root", count, FIRST_MODEL);
    }
    MenuHomeBase::ResInsert();
}
void MenuGachaSelectCard::FormInsert() {
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    auto form = FormCreate<GachaCardSelectListForm>();
    form->m_Stack = m_Stack;
    form->SetResBase(m_Res);
    for (size_t i = 0; i < m_Res->m_LargeCards; ++i) {
        form->m_CardLForm.push_back(FormCreate<CardLLayoutForm>());
        form->m_CardLForm.back()->SetLayout(m_CardLRes, static_cast<int32_t>(i));
        form->m_CardLForm.back()->SetUnitId(m_Stack->m_SelectCardList[i].value);
    }
}

void GachaSelectCardRes::ContLoad() {
    const bool large = m_LargeCards > 0;
    m_UiObject =
        CreateUI(large ? "Layout/m_pop/root_m_pop_list_1st_layout_root" : "Layout/m_pop/root_m_pop_list_layout_root",
                 eCanvasType::NONE);
    for (size_t i = 0; i < m_LargeCards; ++i)
        m_Places.push_back(CreateUI("Layout/m_gacha/sub_m_gacha_first_card_layout_root", eCanvasType::NONE));
}

void GachaCardSelectListForm::ShowTexts(bool guided) {
    auto& ui = *m_Res->m_UiObject;
    const Kind kind = m_Stack->m_SelectStatus;
    const auto text = [](const std::string& own, const std::string& usual) { return own.empty() ? usual : own; };
    const int32_t head = kind == Kind::GACAH ? guided ? 148 : 144 : kind == Kind::PICKUP ? 187 : 147;
    ui.SetText(0, text(m_Stack->m_Title, ComMes(head)));
    ui.SetText(
        2, text(m_Stack->m_Line, kind == Kind::PICKUP ? ComMes(common_GachaChoiceHint) : UiMes(ui_TouchForDetails)));
}

void GachaCardSelectListForm::ContInitStart() {
    auto& ui = *m_Res->m_UiObject;
    const bool guided = m_Res->m_LargeCards > 0;
    ui.SetCanvasType(GameUiObject::eCanvasType::TOP);
    ShowTexts(guided);
    ui.SetInOutLayer(guided ? "root_m_pop_list_1st_set_m_pop_list" : "root_m_pop_list_set_m_pop_list");
    ui.SetInOutAnimInReq();
    if (guided) return m_BackKey.Block();  // one has to be chosen
    ui.AfterClick(Late(this, &GachaCardSelectListForm::PushBtn));
    if (auto* close = ui.GetButton(eUiBtnType::Close)) close->SetOnClickSeReq(eSeSys::CANCEL);
    m_ScrollList = UiScrollList::Create(ui.UguiRuntime(), ui.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<GachaSelectListCell>(CARD_CREATE_NUM, SIDE_LINE_UP, 0, 0, 0, 0);
    m_BackKey.Set(Late(this, [this] { Leave(nullptr); }));
}

void GachaCardSelectListForm::LayLargeCards() {
    constexpr float ADD_X_POS = 260;
    auto* list = m_Res->m_UiObject->UiBase()->ScrollSp();
    for (size_t i = 0; i < m_CardLForm.size(); ++i) {
        auto& place = *m_Res->m_Places[i];
        place.SetAddLayout("res_card_l", m_CardLForm[i]->RootLayout());
        place.SetActive(true);
        m_CardLForm[i]->SetActiveFlg(true);
        place.OnClick(Late(this, [this, card = &m_Stack->m_SelectCardList[i]] { SelectChara(*card); }));
        list->AddView(place.Root(), ADD_X_POS * static_cast<float>(i), 0);
    }
    list->SetContentSize({ADD_X_POS * static_cast<float>(m_CardLForm.size()), list->RangeSize().y});
    list->EndAddView();
}

void GachaCardSelectListForm::ContWaitMain() {
    auto* status = MenuUiStatusUnit::Instance();
    m_WaitCount = status && status->IsOpen() ? WAIT_COUNT : std::max(m_WaitCount - 1, 0);
    if (m_Filled || !m_Stack || (m_ScrollList && !m_ScrollList->ContLoadMain())) return;
    m_Filled = true;
    if (!m_ScrollList) return LayLargeCards();
    m_ScrollList->SetItemList(
        static_cast<int32_t>(m_Stack->m_SelectCardList.size()),
        Late(this, [this](int32_t i) -> ScrollValue { return &m_Stack->m_SelectCardList[static_cast<size_t>(i)]; }),
        true);
    m_ScrollList->SetOnClickEevnt(Late(this, [this](const ScrollValue& id) {
        auto found = std::ranges::find(m_Stack->m_SelectCardList, *id.Get<int32_t>(), &Card::value);
        if (found != m_Stack->m_SelectCardList.end()) SelectChara(*found);
    }));
}
void GachaCardSelectListForm::ContRelease() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    HomeForm::ContRelease();
}

void GachaCardSelectListForm::PushBtn(eUiBtnType type) {
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr) Leave(nullptr);
}
void GachaCardSelectListForm::SelectChara(const Card& card) {
    auto* status = MenuUiStatusUnit::Instance();
    if (!status || !m_Stack || status->IsOpen() || m_WaitCount > 0) return;
    m_Shown = &card;
    const bool looksOnly = m_Stack->m_SelectStatus == Kind::CHECK || m_Stack->m_SelectStatus == Kind::PICKUP;
    status->SetTitleText(ComMes(looksOnly ? common_List : common_ContentConfirm));
    status->SetYesNoButtonCallBack(
        looksOnly ? MenuUiStatusUnit::Action() : Late(this, &GachaCardSelectListForm::PushOkBtn),
        Late(status, &MenuUiStatusUnit::Close));
    const bool grown = m_Stack->m_SelectStatus == Kind::GACAH && MenuGachaSelectCardStack::IsFullyGrown(*m_Shown);
    status->Open(m_Shown->value, std::max<int32_t>(m_Shown->level, 1), MenuUiStatusUnit::eCanvasType::TOP,
                 m_Shown->awaken, m_Shown->transcends,
                 grown || m_Stack->m_GrownSkills || m_Stack->m_SelectStatus == Kind::PICKUP, grown);
}
void GachaCardSelectListForm::PushOkBtn() {
    const auto chosen = Late(this, [this] {
        if (auto* status = MenuUiStatusUnit::Instance()) status->Close();
        Leave(m_Shown);
    });
    m_Stack && m_Stack->m_Confirm ? m_Stack->m_Confirm(*m_Shown, chosen) : chosen();
}
void GachaCardSelectListForm::Leave(const MenuGachaSelectCardStack::Card* card) {
    m_BackKey.Clear();
    if (m_Stack) m_Stack->End(card);
}
