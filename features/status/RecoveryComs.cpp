#include "features/status/RecoveryComs.h"

#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/VipUtils.h"
#include "ui/Ask.h"

void UseVipPassCom::SetParams(int32_t itemId, std::function<void()> task) {
    m_Keys.itemId = itemId;
    _finishAction = std::move(task);
}
void UseVipPassCom::OnSucceeded() {
    ApplyReply(m_DecodeData);
    GameUser::SetVipList(&m_DecodeData.vipList);
    GameUser::SetProfileParamAccess(m_DecodeData.profileList);
    auto* item = GameParam::GetItemFromDataId(m_Keys.itemId);
    const DateTime limit =
        VipUtils::GetLimitDateByVipId(m_DecodeData.vipList.effect, item->GetParam(ParamItem::EFFICACY1));
    Tell(ComMes(common_UseVipResultText, {item->m_Name, limit.Month(), limit.Day()}));
    if (_finishAction) _finishAction();
    CommandCom::OnSucceeded();
}
