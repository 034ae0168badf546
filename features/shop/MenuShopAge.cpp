#include "features/shop/MenuShopAge.h"

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "features/shop/ShopRoll.h"
#include "framework/screen/MenuMan.h"
#include "net/CommandCom.h"
#include "net/commands/Shop.h"
#include "ui/Ask.h"

using Btn = eUiBtnType_;

namespace {
enum eWheel { YEAR, MONTH };
}  // namespace

void MenuShopAgeStack::MenuInsert() { MenuCreate<MenuShopAge>()->AgeDecisionFunc = AgeDecisionFunc; }

void MenuShopAge::ResInsert() {
    m_ShopAgeLayoutRes = ResCreate<ShopLayoutRes>()->Setup("Layout/m_store/root_m_store_age_layout_root");
    m_ShopAgeRollLayoutRes = ResCreate<ShopRollRes>()->Setup("Layout/m_store/root_m_store_roll_layout_root", 2);
}

void MenuShopAge::FormInsert() {
    if (!m_ShopAgeLayoutRes->m_UiObject || !m_ShopAgeRollLayoutRes->m_UiObject) return;
    m_ShopAgeLayoutForm = FormCreate<ShopAgeLayoutForm>();
    m_ShopAgeLayoutForm->SetResBase(m_ShopAgeLayoutRes);
    m_ShopAgeLayoutForm->AgeDecisionFunc = AgeDecisionFunc;
    m_ShopAgeLayoutForm->EditBirthAction = Late(this, &MenuShopAge::SendBirthday);
    m_ShopAgeLayoutForm->OpenRollLayout = Late(this, [this] { m_ShopAgeRollLayoutForm->Open(); });

    const auto number = [](int32_t first) { return [first](int32_t value) { return std::to_string(first + value); }; };
    m_ShopAgeRollLayoutForm = FormCreate<ShopRollForm>("root_m_store_roll_set_m_store_roll",
                                                       std::vector<ShopWheel::TextOf>{number(FIRST_YEAR), number(1)});
    m_ShopAgeRollLayoutForm->SetResBase(m_ShopAgeRollLayoutRes);
    m_ShopAgeRollLayoutForm->Ready = Late(this, [this] {
        auto& years = m_ShopAgeRollLayoutForm->Wheel(YEAR);
        years.SetCount(GameClock::ServerNow().Year() - FIRST_YEAR + 1);
        years.SetValue(GameClock::ServerNow().Year() - USUAL_AGE - FIRST_YEAR);
        SetMonths();
    });
    m_ShopAgeRollLayoutForm->Turned = Late(this, &MenuShopAge::SetMonths);
    m_ShopAgeRollLayoutForm->Decided = Late(this, [this] {
        auto& roll = *m_ShopAgeRollLayoutForm;
        m_ShopAgeLayoutForm->SetBirthDayText(
            DateTime(FIRST_YEAR + roll.Wheel(YEAR).Value(), 1 + roll.Wheel(MONTH).Value(), 1));
    });
}

void MenuShopAge::SetMonths() {
    auto& roll = *m_ShopAgeRollLayoutForm;
    roll.Wheel(MONTH).SetCount(MonthsOf(FIRST_YEAR + roll.Wheel(YEAR).Value(), GameClock::ServerNow()));
}

void MenuShopAge::SendBirthday() {
    auto request = ComCreate<CommandCom<NetShopEditBirthDate>>();
    request->m_Keys.birthDate = GameOption::m_UserBirthday.ToText("yyyy/MM/dd H:mm:ss");
    request->onSucceeded = Late(this, [this] { m_ShopAgeLayoutForm->Close(true); });
}

// --- The window

void ShopAgeLayoutForm::SetActive(bool active) {
    auto* window = m_Res ? m_Res->m_UiObject.Get() : nullptr;
    if (window && window->Root()) window->SetRaycastTargetTemp(active);
}

void ShopAgeLayoutForm::ContInitStart() {
    auto& window = *m_Res->m_UiObject;
    window.SetActive(true);
    window.SetCanvasType(GameUiObject::eCanvasType::OVER);
    for (int32_t text : {0, 1, 2}) window.SetText(text, ComMes(common_ShopAge001 + text));
    window.SetText(15, ComMes(common_CWinCommonHdText04));
    window.SetBtnText(Btn::Decide, UiMes(ui_ShopRollDecide));
    window.SetBtnText(Btn::Cancel, UiMes(ui_ShopRollCancel));
    window.AfterClick(Late(this, &ShopAgeLayoutForm::CallBackBtnDecideLayout));
    SetBirthDayText(DateTime(GameClock::ServerNow().Year() - MenuShopAge::USUAL_AGE, 1, 1));
    window.SetInOutLayer("root_m_store_age_set_m_store_age");
    window.SetInOutAnimInReq();
    m_BackKey.Set(Late(this, [this] { CallBackBtnDecideLayout(Btn::Cancel); }));
}
void ShopAgeLayoutForm::ContWaitMain() {
    if (!m_Closing || !m_Res->m_UiObject->ChkInOutAnimOutComp()) return;
    m_StepMainReq = eStepMain::NONE;
    auto decision = AgeDecisionFunc;
    const bool decided = m_IsDecided;
    MenuMan::MenuStackPop();
    if (decision) decision(decided);
}

void ShopAgeLayoutForm::SetBirthDayText(DateTime birth) {
    enum eText { YEAR = 3, MONTH = 5 };
    if (birth >= GameClock::ServerNow()) return Tell(ComMes(common_ShopAgeLie));
    m_Birth = birth;
    m_Res->m_UiObject->SetText(YEAR, std::to_string(birth.Year()) + ComMes(common_ShopAgeYear));
    m_Res->m_UiObject->SetText(MONTH, std::to_string(birth.Month()) + ComMes(common_ShopAgeMonth));
}

void ShopAgeLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (m_Closing || m_Sending) return;
    switch (type) {
        case Btn::Btn00:
        case Btn::Btn01:
        case Btn::Btn02:
            return OpenRollLayout();
        case Btn::Ok:
        case Btn::Decide:
            m_Sending = true;
            GameOption::m_UserBirthday = m_Birth;
            GameOption::ContSave();
            return EditBirthAction();
        case Btn::Close:
        case Btn::Cancel:
            return Close(false);
        default:
            return;
    }
}
void ShopAgeLayoutForm::Close(bool decided) {
    if (std::exchange(m_Closing, true)) return;
    m_IsDecided = decided;
    m_BackKey.Clear();
    m_Res->m_UiObject->SetInOutAnimOutReq();
}
