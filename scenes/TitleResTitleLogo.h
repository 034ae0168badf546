#pragma once
#include "framework/screen/ResBase.h"
#include "scenes/AccountWindows.h"
#include "ui/GameUiObject.h"

// The layouts of the title screen.
class TitleResTitleLogo : public ResBase {
public:
    ENUM(eStepInit, START, WAIT, COMPLETE);
    using AnchorPosition = GameUiObject::AnchorPosition;
    // One part of the picture: its layout, the view that leads its animations, the way in, and what it does afterwards.
    struct Part {
        const char *key, *path;
        AnchorPosition anchor;
        const char *view, *inStart, *inEnd, *idleStart, *idleEnd;
        bool idleLoop;
        const char* idleView = nullptr;  // where that is another one
    };
    static const std::vector<Part> PARTS;
    static const std::vector<Part>
        COLLAB_PARTS;  // take the place of those with their keys while games appear in each other
    static constexpr const char *LAYOUT_PATH_TITLE_CREST_CC3 = "Layout/title/root_title_crest_cc3_layout_root",
                                *LAYOUT_PATH_CLOUD_BC = "Layout/title/root_title_cloud_bc3_layout_root",
                                *LAYOUT_PATH_CLOUD_TC = "Layout/title/root_title_cloud_tc3_layout_root",
                                *LAYOUT_PATH_TITLE_CREST_CC1 = "Layout/title/root_title_crest_cc1_layout_root",
                                *LAYOUT_PATH_TITLE_BC = "Layout/title/root_title_bc_layout_root",
                                *LAYOUT_PATH_TITLE_BL = "Layout/title/root_title_bl_layout_root",
                                *LAYOUT_PATH_TITLE_BR = "Layout/title/root_title_br_layout_root",
                                *LAYOUT_PATH_TITLE_TL = "Layout/title/root_title_tl_layout_root",
                                *LAYOUT_PATH_TITLE_TR = "Layout/title/root_title_tr_layout_root",
                                *LAYOUT_PATH_EF_PARTICLE = "Layout/ef_particle/root_ef_particle_layout_root",
                                *LAYOUT_PATH_TERMS_SERVICE1 = "Layout/title/root_title_agr_1_layout_root",
                                *LAYOUT_PATH_TERMS_SERVICE2 = "Layout/title/root_title_agr_2_layout_root",
                                *LAYOUT_PATH_LOADING = "Layout/c_load/root_c_load_05_layout_root",
                                *LAYOUT_PATH_TITLE_COLLAB_CC1 = "Layout/title/root_title_collab_cc1_layout_root",
                                *LAYOUT_PATH_TITLE_COLLAB_CC3 = "Layout/title/root_title_collab_cc3_layout_root";

    TitleResTitleLogo();
    bool IsReady() override { return m_StepInit == eStepInit::COMPLETE; }
    void Destroy() override;
    void ContInitStart() {}
    void ServiceBgFilterEnable(bool flg);  // blocks the touches behind the account windows
    GameUiObject* UiObject(const std::string& key) const;

    std::vector<std::pair<std::string, Ptr<GameUiObject>>> m_UiObjectList;  // the picture's parts, from the back
    Ptr<GameUiObject> m_UiTermsService1, m_UiTermsService2, m_UiEfParticleObject, m_UiLoading;
    AccountWindows::Windows m_UiConnect;
    Ref<SceneObject> m_ServiceBgFilter;
    eStepInit m_StepInit = eStepInit::START;

private:
    std::vector<GameUiObject*> All() const;
    void CallbackLayoutInitAll();
    void ContInitLayout();
    void CreateBgFilter();
};
