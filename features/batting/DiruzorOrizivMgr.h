#pragma once
#include "engine/scene/Component.h"

struct BattingInfoList;

// The batting centre, while it is open: its courses and its stage.
class DiruzorOrizivMgr : public Component {
public:
    static DiruzorOrizivMgr* Instance() { return m_Instance; }
    static const BattingInfoList* GetBattingInfoListByIdx(int32_t index);  // none outside
    void Awake() override { m_Instance = this; }

private:
    static inline Ref<DiruzorOrizivMgr> m_Instance;
};
