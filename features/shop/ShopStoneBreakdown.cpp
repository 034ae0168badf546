#include "features/shop/ShopStoneBreakdown.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "features/shop/MenuShopHistory.h"
#include "features/shop/ShopLayoutRes.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/CommonAccess.h"
#include "scenes/GameSceneBase.h"

using Btn = eUiBtnType_;

namespace {
enum eMessage { ANY_STORE = 1030, ANDROID = 1032, IOS, PC };
constexpr std::pair<int32_t, int32_t> PAID_TEXTS[] = {{3, 4}, {5, 6}, {10, 11}};
std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

void MenuShopStoneBreakdownStack::MenuInsert() { MenuCreate<MenuShopStoneBreakdown>(); }

void MenuShopStoneBreakdown::ResInsert() { m_WindowRes = ResCreate<ShopLayoutRes>()->Setup(UI_CC_PATH); }
void MenuShopStoneBreakdown::FormInsert() {
    if (!m_WindowRes->m_UiObject) return;
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
    JobAdd(&MenuShopStoneBreakdown::JobExec);
    m_WindowForm = FormCreate<ShopStoneBreakdownForm>();
    m_WindowForm->Setup(m_WindowRes->m_UiObject);
    auto request = New<NetUserGetMagicStoneDtlComStack>();
    request->m_DataSetFunc = Late(this, &MenuShopStoneBreakdown::SetStoneData);
    MenuMan::MenuStackPush(request);
    m_JobMode = JOB_MODE::COM;
}

void MenuShopStoneBreakdown::SetStoneData(const NetUserGetMagicStoneDtl::DecodeData& reply) {
    const auto count = [](int32_t stones) { return std::max(stones, 0); };
    m_WindowForm->SetStoneInfo({.freeStone = count(reply.free),
                                .payStoneIOS = count(reply.charge_ios),
                                .payStoneAndroid = count(reply.charge_android),
                                .payStonePC = count(reply.charge_vorn),
                                .payDate = reply.lastBuyDt});
    MenuMan::MenuStackPop();
    m_JobMode = JOB_MODE::UPDATE;
}

std::array<MenuShopStoneBreakdown::Row, 3> MenuShopStoneBreakdown::PaidRows(const StoneInfo& info) {
    std::array<Row, 3> rows;
    size_t used = 0;
    for (Row row : {Row{ANDROID, info.payStoneAndroid}, {IOS, info.payStoneIOS}, {PC, info.payStonePC}})
        if (row.count >= 1) rows[used++] = row;
    if (used < 2) rows[0].message = ANY_STORE;
    return rows;
}

void MenuShopStoneBreakdown::JobExec() {
    if (m_JobMode != JOB_MODE::UPDATE || !m_WindowForm->IsClosed()) return;
    m_JobMode = JOB_MODE::FINISH;
    MenuMan::MenuStackPop();
}

// --- The window: it comes in when the numbers are known

void ShopStoneBreakdownForm::Setup(Ptr<GameUiObject> uiObject) {
    m_UiObj = std::move(uiObject);
    m_BackKey.Set(Late(this, &ShopStoneBreakdownForm::Close));
}
void ShopStoneBreakdownForm::SetActive(bool active) {
    if (m_UiObj->Root()) m_UiObj->SetRaycastTargetTemp(active);
}

void ShopStoneBreakdownForm::JobExec() {
    if (m_Mode == MODE::INIT) {
        m_UiObj->SetActive(true);
        m_UiObj->AfterClick(Late(this, &ShopStoneBreakdownForm::CallBackBtnDecideLayout));
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT && m_UiObj->ChkInitLayout()) {
        m_UiObj->SetCanvasType(GameUiObject::eCanvasType::OVER);
        m_UiObj->SetInOutLayer("root_m_store_win_dtl_cc_set_m_store_win_dtl_cc");
        for (auto [text, message] : {std::pair{0, 1029}, {1, 1035}, {7, 1040}}) m_UiObj->SetText(text, ComMes(message));
        m_UiObj->SetBtnText(Btn::Btn00, UiMes(ui_ShopDiaLog));
        m_Mode = MODE::IDLE;
    }
}

void ShopStoneBreakdownForm::SetStoneInfo(const MenuShopStoneBreakdown::StoneInfo& info) {
    if (m_Mode == MODE::FINISH) return;
    m_UiObj->SetText(15, ComMes(common_CWinCommonHdText29));
    m_UiObj->SetText(2, Comma(info.freeStone));
    const auto rows = MenuShopStoneBreakdown::PaidRows(info);
    for (size_t i = 0; i < rows.size(); ++i) {
        const bool shown = rows[i].message >= 0;
        m_UiObj->SetText(PAID_TEXTS[i].first, shown ? ComMes(rows[i].message) : "");
        m_UiObj->SetText(PAID_TEXTS[i].second, shown ? Comma(rows[i].count) : "");
    }
    m_UiObj->SetText(8, Comma(int64_t{info.freeStone} + info.payStoneAndroid + info.payStoneIOS + info.payStonePC));
    m_UiObj->SetText(9,
                     info.payStonePC > 0 || info.payStoneAndroid > 0
                         ? ComMes(common_ShopStoneUseCaution, {DateTimeExtension::ToStringYYYYMMDDHHMMSS(info.payDate)})
                         : ComMes(common_ShopStoneUseCaution_NoWarning));
    m_UiObj->SetInOutAnimInReq();
}

void ShopStoneBreakdownForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type == Btn::Close || type == Btn::Scr) Close();
    if (type == Btn::Btn00 && m_Mode == MODE::IDLE) MenuMan::MenuStackPush(New<MenuShopHistoryStack>());
}
void ShopStoneBreakdownForm::Close() {
    if (m_Mode == MODE::FINISH) return;
    m_Mode = MODE::FINISH;
    m_BackKey.Clear();
    m_UiObj->SetInOutAnimOutReq();
}
bool ShopStoneBreakdownForm::IsClosed() const { return m_Mode == MODE::FINISH && m_UiObj->ChkInOutAnimOutComp(); }
