#include "features/batting/DiruzorOrizivMgr.h"

const BattingInfoList* DiruzorOrizivMgr::GetBattingInfoListByIdx(int32_t) {
    if (m_Instance) NotBuilt("DiruzorOrizivMgr::GetBattingInfoListByIdx");
    return nullptr;
}
