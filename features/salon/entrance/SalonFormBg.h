#pragma once
#include "features/salon/framework/SalonFwBase.h"

class AdvBgEffectMenu;
class Texture;
class UiDLTexture;

// What lies behind all of the salon's screens: one picture for the entrance and the hostesses' row, one for the talk
// that fades over it, light and smoke for each, and the flowers of a guild's victory.
class SalonFormBg : public SalonFwFormBase {
public:
    ENUM(eBG, ENTRANCE, TOP, TALK, NUM);
    ENUM(eFlowerType, PROMOTION, WIN, HIDE, NUM);

    SalonFormBg() { JobAdd(&SalonFormBg::JobExec); }
    void Destroy() override;
    Ptr<SalonFormBg> Setup(Ptr<SalonFwResBase> loader);
    void TexChange(eBG type, UiDLTexture* texture);  // the picture below
    void TalkBg(UiDLTexture* texture);               // the talk's
    void Change(eBG type);                           // fades the talk's picture in (TALK) or out (TOP)
    bool CheckChange() const;                        // it still fades
    void SetFlowerImage(eFlowerType type);
    void SetFlowerEnable(bool show);
    void SetDisable(eBG type);  // leaves only the effects of this one

private:
    static constexpr int32_t m_BgEffId[eBG::NUM] = {111201, 301, 302};
    void JobExec();
    bool IsInit();
    bool MainUpdate();
    void PlayChange();
    void EndEffects();

    eBG m_CurrentBg = eBG::ENTRANCE;
    Ptr<AdvBgEffectMenu> m_BgEff[eBG::NUM];
    std::shared_ptr<Texture> m_FlowerImageList[eFlowerType::HIDE];
    eFlowerType m_Flower = eFlowerType::HIDE;  // shown as soon as its picture is there
    Scope m_Scope;                             // of their loads
};
