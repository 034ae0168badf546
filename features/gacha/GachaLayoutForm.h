#pragma once
#include <array>

#include "features/gacha/GachaForm.h"
#include "features/gacha/GachaLineup.h"
#include "features/gacha/GachaPictures.h"
#include "presentation/RewardCard.h"
#include "ui/home/SideModel.h"

class CardItemLayout;
class UiDLTexture;

// The lobby's frame: what stands around the panels, the place behind it, its guide, and the lineups' pictures.
class GachaTopBaseLayoutRes : public GachaRes {
public:
    ENUM(eLayoutAnchorPos, bl, fr, br, tr, cr, tl, NUM);
    static constexpr int32_t GUIDE = 1400002, BOX_PICKUP_NUM = 3;

    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;
    GameUiObject& Ui(eLayoutAnchorPos part) { return *m_UiObject[part]; }

    std::array<Ptr<GameUiObject>, eLayoutAnchorPos::NUM> m_UiObject;
    Ptr<CardItemLayout> m_CostIcon;
    std::array<RewardCard, BOX_PICKUP_NUM> m_BoxPickup;  // what a box holds of special
    Ptr<GachaPictures> m_Pictures = New<GachaPictures>();
    SideModel m_Guide;

private:
    Ptr<UiDLTexture> m_BgTexture;
    bool m_Ready = false;
};

class GachaLayoutForm : public GachaForm<GachaTopBaseLayoutRes> {
public:
    ENUM(eSpineCharaBehavior, START_00, MESSAGE_00, WAIT_00, TOUTCH_00, END_00, NUM);
    static constexpr int32_t VOICE_ID = 0;
    static constexpr float SPINE_WAIT_SECOND = 188, TOUCH_WAIT_SEC = 3, GAGE_SEC = 1.2f;
    using Lineup = std::shared_ptr<MenuGacha2Types::sGachaList>;

    void ContInitStart() override;
    void ContWaitMain() override;
    void InfoUpdate(Lineup lineup);  // shows what belongs to this one
    void HaveCardTextUpdate();       // what the player has
    void StartGaugeAnim(int32_t before, int32_t after);
    void SpineCharaAnimUpdate(eSpineCharaBehavior behaviour);
    void SetWaitFlg(bool waits) { m_WaitFlg = waits, m_SpineWaitSec = 0; }  // the guide may react
    static bool IsChanceTime(const MenuGacha2Types::sGachaList& lineup);

    std::function<void(eUiBtnType)> PushBtnFunc;
    std::function<void()> ChanceTimeEndFunc;

private:
    void ShowGauge();
    void RestGauge();
    void ShowBox();
    void ShowTimes();
    void ContGuide();
    void ContArrows();
    Lineup m_Lineup;
    float m_SpineWaitSec = 0, m_GageFrom = 0, m_GageTo = 0, m_GageSec = -1;  // below 0: at rest
    bool m_WaitFlg = true, m_ChanceTimeFlg = false, m_ArrowUp = false, m_ArrowDown = false;
};
