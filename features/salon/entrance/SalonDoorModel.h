#pragma once
#include "features/salon/data/SalonResourceLoad.h"
#include "framework/util/NewShape.h"

class ModSpine;

// Whoever stands at the salon's door.
class SalonDoorModel {
public:
    ~SalonDoorModel() { Release(); }
    // Asked once a frame: true when the model stands there, or is not to be had.
    bool Load(int32_t modelId);
    void SetActive(bool active);
    void Look(int32_t face);  // SalonHostessInfo::eFACE_PAT
    void Release();

private:
    void Place();

    int32_t m_ModelId = 0;
    Ptr<SalonHostessDlSpine> m_SpineObject;
    Ref<ModSpine> m_SpineModData;
    NewShape m_NewShape{[this] { Place(); }};
};
