#include "ui/home/HomeResBase.h"

#include "engine/base/FrameRoom.h"
#include "framework/util/AllReady.h"
#include "ui/home/HomeUtil.h"

HomeResBase::HomeResBase() {
    if (HomeUtil::IsErrorPage()) {
        m_LoadFlg = true;
        return;
    }
    JobAdd(&HomeResBase::ContCheck);
    SetEnable(true);
}

// Not in the constructor, where the kind's own ContLoad is not there yet.
void HomeResBase::Load() {
    while (!m_LoadFlg && !IsFrameFull()) m_LoadFlg = ContLoadPart();
}

void HomeResBase::ContCheck() {
    Load();
    if (m_LoadFlg && AllReady(m_CheckLayoutList)) m_mode = MODE::END;
}

bool HomeResBase::IsReady() {
    if (HomeUtil::IsErrorPage()) return true;
    Load();
    return m_LoadFlg && IsResReady();
}
bool HomeResBase::IsResReady() {
    if (m_mode == MODE::WAIT) return false;
    if (!std::exchange(m_InitFlg, true)) ContInit();
    return true;
}

void HomeResBase::Destroy() {
    JobDestroy();
    m_LoadFlg = true;
    for (auto& element : std::exchange(m_CheckLayoutList, {})) element->SetRelease();
}

Ptr<GameUiObject> HomeResBase::CreateUI(const std::string& path, eCanvasType layer, bool raycast, AnchorPosition anchor,
                                        bool scr_adjust, bool scr_w_adjust, PoolType poolType) {
    m_CheckLayoutList.push_back(GameUiObject::Create(path, layer, raycast, anchor, scr_adjust, scr_w_adjust, poolType));
    return m_CheckLayoutList.back();
}

Ptr<GameUiObject> HomeResBase::CreateBackground(eCanvasType layer) {
    auto background = CreateUI("Layout/res_bg/root_res_bg_0000000_layout_root", layer);
    background->SetImageDisp("lantern", false);  // the curtain's
    return background;
}
