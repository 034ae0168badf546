#include "features/presents/PresentCapacity.h"

#include "data/GameDefine.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "features/presents/PresentAccess.h"
#include "features/shop/MenuShop2Types.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"

namespace {
std::string Header() { return ComMes(common_Presents); }

void GoToShop() {
    SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP,
                          New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::CHARGE_STONE));
}

void AskPay(Object* asker, const PresentCapacity::Ended& ended) {
    const int32_t price = GameDefine::CharacterNeedMagicStone();
    if (GameUser::AllStone() < price)
        return Ask({.text = ComMes(common_ItemShortGoToShop, {ComMes(common_MagicStoneUnit)})}, asker,
                   [ended](eUiBtnType answer) {
                       ended(false);
                       if (answer == eUiBtnType::Yes) GoToShop();
                   });
    Ask(
        [price](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::MAG_STONE, 0, price,
                                    ComMes(common_BuyCharaPlaces, {price, PresentCapacity::PLACES}),
                                    CharacterUtils::GetCharaCapacityUpMessage(PresentCapacity::PLACES), {});
        },
        asker,
        [asker, ended](eUiBtnType answer) {
            if (answer == eUiBtnType::Btn00) return Ask(LegalNotice, asker, [asker, ended] { AskPay(asker, ended); });
            const bool pays = answer == eUiBtnType::Yes;
            if (pays) MenuMan::MenuStackPush(New<PresentCharacterMaxChargeComStack>());
            ended(pays);
        });
}

void AskExtension(const std::string& text, Object* asker, PresentCapacity::Ended ended) {
    Ask({.size = eDialogSize::SIZE_M, .text = text, .header = Header()}, asker,
        [asker, ended = std::move(ended)](eUiBtnType answer) {
            answer == eUiBtnType::Yes ? AskPay(asker, ended) : ended(false);
        });
}
}  // namespace

void TellPresent(int32_t message) { ShowQuestion({.text = ComMes(message), .buttons = eAsk::OK, .header = Header()}); }

bool PresentCapacity::CanExtend() { return !CharacterUtils::IsCapacityLimited(); }

void PresentCapacity::Offer(Object* asker, Ended ended) {
    AskExtension(ComMes(common_PresentBuyPlaces, {GameUser::m_UnitCapacity, GameDefine::CharacterNeedMagicStone(),
                                                  PLACES, GameUser::AllStone(), GameUser::GetHaveCharaNum()}),
                 asker, std::move(ended));
}
void PresentCapacity::Offer(Object* asker, Ended ended, int32_t received) {
    AskExtension(
        ComMes(common_PresentBuyMorePlaces, {received, GameDefine::CharacterNeedMagicStone(), GameUser::AllStone()}),
        asker, std::move(ended));
}
void PresentCapacity::TellFull(eClose close) {
    const std::string full = ComMes(common_PresentPlacesFull, {GameUser::m_UnitCapacity});
    if (close == eClose::OK)
        ShowQuestion({.size = eDialogSize::SIZE_M, .text = full, .buttons = eAsk::OK, .header = Header()});
    else
        GameUiDialogMain::Instance()->SetDispDialogTouchScr(eDialogSize::SIZE_M, full, {}, Header());
}
