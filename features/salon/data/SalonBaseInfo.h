#pragma once
#include <map>

#include "engine/base/Base.h"

class Camera;
class SalonFormBg;
class SalonFwResBase;
class SalonHostessInfo;
class SalonResourceLoad;
class SceneObject;
struct SalonHostessDlSpine;

// What the salon's screens share during a visit. SalonMenuBase::Info() is the one there is.
class SalonBaseInfo : public Object {
public:
    using ResList = std::map<std::string, Ptr<SalonFwResBase>>;

    SalonBaseInfo();
    ~SalonBaseInfo() override;
    void Init();
    void InitAllHostessList();  // from the salon's reply
    SalonHostessInfo* FindHostess(int32_t hostessId) const;
    int32_t TouchTopPanel() { return std::exchange(m_TouchTopPanelNo, -1); }  // the panel touched last, once
    void SetTouchTopPanel(int32_t panelNo) { m_TouchTopPanelNo = panelNo; }

    std::vector<Ptr<SalonHostessInfo>> m_AllHostessList;  // in the order of the reply
    int32_t m_TouchTopPanelNo = -1;
    Ref<SalonResourceLoad> m_ImageResource;                            // loads the models below
    std::map<int32_t, Ptr<SalonHostessDlSpine>> m_HostessDlImageList;  // by the hostess's id
    ResList m_TopResList;              // the top screen's layouts: "BC", "TL", "TL2", "TR"
    ResList m_LecResList;              // the talk's: "BC", "TL", "TR", "BC2", "BC1", "CL"
    Ref<SceneObject> m_SpineEvacuate;  // models that are not shown wait under it
    Ref<Camera> m_SpineCamera;
    Ptr<SalonFormBg> m_FormBg;
};
