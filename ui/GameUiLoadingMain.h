#pragma once
#include "engine/base/Base.h"
#include "scenes/SceneHomeTypes.h"

class ComNetFile;

// The loading screens, the connecting mark and the small download gauge.
class GameUiLoadingMain : public Object {
public:
    ENUM(eDispType, NONE = -1, TYPE_ACCESS, TYPE_SIMPLE, TYPE_SIMPLE_BR, TYPE_SIMPLE_BL, TYPE_BG, TYPE_BG_BR, TYPE_SIMPLE_BL2,
         TYPE_SIMPLE_BR2, NUM);
    using SceneTab = SceneHomeTypes::SceneTab;

    GameUiLoadingMain();
    ~GameUiLoadingMain() override;
    static GameUiLoadingMain* Instance() { return m_Instance; }

    void SetLoadingStart(eDispType type, bool fadein = true);
    void SetLoadingStart(SceneTab scene, eDispType type = eDispType::TYPE_SIMPLE, bool fadein = true);
    void SetLoadingStart(bool fadein = true);
    void SetLoadingBgStart(int32_t bg_no, bool fadein = true, bool mob = false);
    void SetLoadingBgStart(SceneTab scene, int32_t bg_no, bool fadein = true, bool mob = false);
    // Called every frame until it answers true.
    bool SetLoadingFinish();
    bool SetLoadingFinish(SceneTab scene);
    bool IsDispLayout() const;
    bool IsFading() const;
    bool IsDispComp() const;
    void SetAccessDispReq();  // the connecting mark, for three more frames
    void SetLoadingGaugeDisp(bool fg1, Ptr<ComNetFile> net = {});
    void SetLoadingLogoDisp(bool fg1);
    void SetDownloadGauge(int32_t per = -1, const std::string& sub = {});
    void SetDownloadText(const std::string& num, const std::string& max);
    bool BgEffectReady() const;

    bool ContLoadMain();
    void ContMain();

private:
    static inline Ref<GameUiLoadingMain> m_Instance;
};
