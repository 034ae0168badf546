#pragma once
#include <array>

#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"
#include "framework/screen/UiButtonTypes.h"

class AssetBundleHandle;
class GameUiObject;

// The picture book of the download screen.
struct ResSpotSetting {
    struct TexData {
        TexturePtr texture;
    };
    std::vector<TexData> tex_list;

    // What "ResSpotSetting.spots" in a bundle becomes: a bundle of pictures, in the order of their names.
    static Asset Make(const std::string& name, ByteView bytes);
};

// The screen of long downloads: a picture book, a gauge with a counter, and a button that asks to stop.
class GameUiInstallMain : public Object {
public:
    ENUM(eStepInit, START, WAIT_DOWNLOAD, INIT, WAIT, COMPLETE, NUM);
    ENUM(eBtnType, LEFT, RIGHT, NUM);
    ENUM(eBtnTypeTR, STOP, NUM);
    static constexpr int32_t TEX_BG_MAX = 7;

    bool ContLoadMain(bool stop = false);  // called every frame until it answers true; `stop` shows the button
    void ContMain();
    void SetDownloadText(const std::string& num, const std::string& max) { m_MesGaugeNum = num, m_MesGaugeMax = max; }
    void SetDownloadGauge(int32_t per = -1, const std::string& = {}) { m_DownloadPer = per; }
    PROPERTY(bool, StopButtonFg, m_StopButtonFg)
    void SetRelease();

    std::string m_MesGaugeNum, m_MesGaugeMax;
    int32_t m_DownloadPer = -1;
    bool m_StopButtonFg = false;

private:
    void LoadPictures();
    void CreateLayouts();
    void ShowLayouts(bool stop);
    void ShowPage();
    void CallbackBtnAnimEnd(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void CallbackTRBtnAnimEnd(UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) { m_StopButtonFg = true; }

    std::array<eUiBtnType, eBtnType::NUM> m_UiBtnTypeList{eUiBtnType::Btn01, eUiBtnType::Btn02};
    std::array<eUiBtnType, eBtnTypeTR::NUM> m_UiBtnTypeListTR{eUiBtnType::Btn00};
    Ptr<GameUiObject> m_UiObjectCC, m_UiObjectBL, m_UiObjectTR;
    std::shared_ptr<const ResSpotSetting> m_ResSpotSetting;
    Ptr<AssetBundleHandle> m_Handle;
    std::array<Ref<UiButtonAnimeBase>, eBtnType::NUM> m_UiButton;
    int32_t m_PageNo = 0, m_PageMax = TEX_BG_MAX - 1;
    eStepInit m_StepInit = eStepInit::START;
};
