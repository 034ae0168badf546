#include "features/presents/PresentCapacity.h"

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "features/presents/PresentAccess.h"
#include "features/shop/MenuShop2Types.h"
#include "game/GameDefine.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"

using Dialog = GameUiDialogMain;
using Size = Dialog::eDialogSize;

namespace {
std::string Header() { return ComMes(905); }
}  // namespace

void TellPresent(int32_t message) { Dialog::Instance()->SetDispDialogOk(Size::SIZE_S, ComMes(message), {}, Header()); }

bool PresentCapacity::CanExtend() { return GameUser::m_UnitCapacity < GameDefine::CharacterCountMax(); }

void PresentCapacity::AskExtension() {
    Dialog::Instance()->SetDispDialogYesNo(
        Size::SIZE_M,
        ComMes(909, {GameUser::m_UnitCapacity, GameDefine::CharacterNeedMagicStone(), PLACES, GameUser::AllStone()}),
        {}, Header());
}
void PresentCapacity::TellFull(eClose close) {
    const std::string full = ComMes(911, {GameUser::m_UnitCapacity});
    if (close == eClose::OK)
        Dialog::Instance()->SetDispDialogOk(Size::SIZE_M, full, {}, Header());
    else
        Dialog::Instance()->SetDispDialogTouchScr(Size::SIZE_M, full, {}, Header());
}

PresentCapacity::ePay PresentCapacity::AskPay() {
    const int32_t price = GameDefine::CharacterNeedMagicStone();
    if (GameUser::AllStone() < price) {
        Dialog::Instance()->SetDispDialogYesNo(Size::SIZE_S, ComMes(447, {ComMes(133)}));
        return ePay::SHOP;
    }
    Dialog::Instance()->SetDispDialogUse(eRewardKind::MAG_STONE, 0, price, ComMes(77, {price, PLACES}),
                                         CharacterUtils::GetCharaCapacityUpMessage(PLACES), {});
    return ePay::CONFIRM;
}
void PresentCapacity::ShowLegalNotice() {
    auto* dialog = Dialog::Instance();
    dialog->SetDispDialogTransactionLaw(
        Size::SIZE_L, ComMes(2648), {},
        GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_TEXT_TRANSACTION_LAW_2), false);
    dialog->OnFinished = [](eUiBtnType) {
        Dialog::Instance()->OnFinished = {};
        Dialog::Instance()->OpenBackupDialog();
    };
}

void PresentCapacity::Charge() { MenuMan::MenuStackPush(New<PresentCharacterMaxChargeComStack>()); }
void PresentCapacity::GoToShop() {
    SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP,
                          New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::CHARGE_STONE));
}
