#include "features/home/HomeUtil.h"

#include "data/player/GameUser.h"
#include "framework/screen/MenuMan.h"
#include "net/ErrorPageStackBase.h"
#include "scenes/GameSceneBase.h"

bool HomeUtil::IsErrorPage() { return GameSceneBase::ChkErrorAccess() || MenuMan::FindStackType<ErrorPageStackBase>(); }

int64_t HomeUtil::GetRewardNumNow(eRewardKind kind, int32_t id) {
    switch (kind) {
        case eRewardKind::ITEM: return GameUser::GetOwnerItemNumFromDbId(id);
        case eRewardKind::CHARA: return GameUser::GetOwnerCharaNumFromDbId(id);
        case eRewardKind::MAG_STONE: return GameUser::AllStone();
        case eRewardKind::MONEY: return GameUser::m_Money;
        case eRewardKind::TOKU: return GameUser::m_Toku;
        case eRewardKind::EQUIP: return GameUser::GetOwnerEquipNumFromDataId(id);
        default: return 0;
    }
}
