#include "features/gacha/MenuGachaPerformance.h"

#include "data/messages/GameMessage.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "framework/screen/MenuMan.h"
#include "scenes/GameSceneBase.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"

void MenuGachaPerformanceStack::ComInsert() {
    if (m_UseSelectTicket) {
        auto com = ComCreate<GachaGetSelectGachaCom>();
        com->m_Keys = {.gachaId = m_Keys.gachaId, .selectKind = m_Keys.selectKind, .selectValue = m_Keys.selectValue};
        com->ComEndFunc = Late(this, [this](const NetGachaGetSelectGacha::DecodeData& reply) {
            auto result = std::make_shared<sGachaResultData>();
            result->rewardList = reply.rewardList;
            result->addList = reply.addList;
            result->presentFlg = reply.presentFlg;
            m_GachaData = result;
        });
        return;
    }
    auto com = ComCreate<GachaGachaCom>();
    com->m_Keys = m_Keys;
    com->ComEndFunc =
        Late(this, [this](const sGachaResultData& reply) { m_GachaData = std::make_shared<sGachaResultData>(reply); });
    com->ComErrorFunc = Late(this, [this](const std::string& message) { SetGachaComError(message); });
}

void MenuGachaPerformanceStack::SetGachaComError(const std::string& message) {
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    Ask({.text = message, .buttons = eAsk::OK}, this, &MenuGachaPerformanceStack::OfferEnded);
}
void MenuGachaPerformanceStack::OfferEnded() {
    const auto ended = m_ErrFunc;
    MenuMan::MenuStackPop(this);
    if (ended) ended();
}

void MenuGachaPerformanceStack::MenuInsert() {
    if (!m_GachaData || GameSceneBase::ChkErrorAccess()) return;
    auto menu = MenuCreate<MenuGachaPerformance>();
    menu->m_ResultData = m_GachaData;
    menu->m_Stack = this;
    if (MenuSetFunc) MenuSetFunc(menu);
}

void MenuGachaPerformance::ContMain() {
    if (m_Finish || std::exchange(m_Shown, true)) return;
    GameUiLoadingMain::Instance()->SetLoadingFinish();
    ShowRewards();
}

void MenuGachaPerformance::ShowRewards() {
    const auto ended = Late(this, [this] {
        const auto end = PerformanceEndFunc;
        const Result result = m_ResultData;
        Release();
        if (end) end(result);
    });
    if (m_ResultData->rewardList.empty()) return ended();
    MenuRewardGetWindowTypes::RewardList rewards;
    const auto add = [&](const auto& list, bool bonus) {
        for (auto& one : list)
            rewards.push_back(
                {one.kind, one.value, one.count, one.levelMax, one.level, one.awaken, one.transcends, bonus});
    };
    add(m_ResultData->rewardList, false);
    add(m_ResultData->addList, false);
    add(m_ResultData->omakeList, true);
    add(m_ResultData->duplicationRewardList, true);
    MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(
        std::move(rewards),
        [ended](MenuRewardGetWindow* window) {
            window->MenuClose = [ended, window = Ref(window)] {
                if (window) window->Release();
                ended();
            };
        },
        1, "img_c_win_hd_26"));
}

void MenuGachaPerformance::Release() {
    if (std::exchange(m_Finish, true)) return;
    if (m_Stack) MenuMan::MenuStackPop(m_Stack);
}
