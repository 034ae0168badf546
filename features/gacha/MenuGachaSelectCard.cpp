#include "features/gacha/MenuGachaSelectCard.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Late.h"
#include "features/home/PopVoteMenu.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuMan.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

using Kind = MenuGachaSelectCardStack::Kind;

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
    m_Res = ResCreate<GachaSelectCardRes>();
    MenuHomeBase::ResInsert();
}
void MenuGachaSelectCard::FormInsert() {
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    auto form = FormCreate<GachaCardSelectListForm>();
    form->m_Stack = m_Stack;
    form->SetResBase(m_Res);
}

void GachaCardSelectListForm::ContInitStart() {
    auto& ui = *m_Res->m_UiObject;
    const Kind kind = m_Stack->m_SelectStatus;
    const auto text = [](const std::string& own, const std::string& usual) { return own.empty() ? usual : own; };
    ui.SetText(0, text(m_Stack->m_Title, ComMes(kind == Kind::GACAH ? 144 : kind == Kind::PICKUP ? 187 : 147)));
    ui.SetText(2, text(m_Stack->m_Line, kind == Kind::PICKUP ? ComMes(186) : UiMes(366)));
    ui.SetInOutLayer("root_m_pop_list_set_m_pop_list");
    ui.SetInOutAnimInReq();
    ui.SetButtonCallbackAll({}, Late(this, &GachaCardSelectListForm::PushBtn), {});
    m_ScrollList = UiScrollList::Create(ui.UguiRuntime(), ui.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    m_ScrollList->Initialize<VotePanelCharaCell>(CARD_CREATE_NUM, SIDE_LINE_UP, 0, 0, 0, 0);
    m_BackKey.Set(Late(this, [this] { Leave(nullptr); }));
}
void GachaCardSelectListForm::ContWaitMain() {
    if (m_Filled || !m_Stack || !m_ScrollList->ContLoadMain()) return;
    m_Filled = true;
    m_ScrollList->SetItemList(
        static_cast<int32_t>(m_Stack->m_SelectCardList.size()),
        Late(this,
             [this](int32_t i) -> ScrollValue { return m_Stack->m_SelectCardList[static_cast<size_t>(i)].value; }),
        true);
    m_ScrollList->SetOnClickEevnt(Late(this, &GachaCardSelectListForm::SelectChara));
}
void GachaCardSelectListForm::ContRelease() {
    if (m_ScrollList) m_ScrollList->ContReleaseMain();
    HomeForm::ContRelease();
}

void GachaCardSelectListForm::PushBtn(eUiBtnType type) {
    if (type == eUiBtnType::Close || type == eUiBtnType::Scr) Leave(nullptr);
}
void GachaCardSelectListForm::SelectChara(const ScrollValue& chara) {
    auto* status = MenuUiStatusUnit::Instance();
    if (!status || !m_Stack || status->IsOpen()) return;
    const auto& cards = m_Stack->m_SelectCardList;
    auto found = std::ranges::find(cards, *chara.Get<int32_t>(), &MenuGachaSelectCardStack::Card::value);
    if (found == cards.end()) return;
    m_Shown = &*found;
    const bool looksOnly = m_Stack->m_SelectStatus == Kind::CHECK || m_Stack->m_SelectStatus == Kind::PICKUP;
    status->SetTitleText(ComMes(looksOnly ? 167 : 143));
    status->SetYesNoButtonCallBack(
        looksOnly ? MenuUiStatusUnit::Action() : Late(this, &GachaCardSelectListForm::PushOkBtn),
        Late(status, &MenuUiStatusUnit::Close));
    const bool grown = m_Stack->m_SelectStatus == Kind::GACAH && MenuGachaSelectCardStack::IsFullyGrown(*m_Shown);
    status->Open(m_Shown->value, std::max<int32_t>(m_Shown->level, 1), MenuUiStatusUnit::eCanvasType::TOP,
                 m_Shown->awaken, m_Shown->transcends, grown || m_Stack->m_SelectStatus == Kind::PICKUP, grown);
}
void GachaCardSelectListForm::PushOkBtn() {
    if (auto* status = MenuUiStatusUnit::Instance()) status->Close();
    Leave(m_Shown);
}
void GachaCardSelectListForm::Leave(const MenuGachaSelectCardStack::Card* card) {
    m_BackKey.Clear();
    if (m_Stack) m_Stack->End(card);
}
