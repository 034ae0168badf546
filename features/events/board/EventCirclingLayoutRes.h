#pragma once
#include "assets/ComImageLoad.h"
#include "features/events/EventUiSpine.h"
#include "features/events/MenuEventBase.h"
#include "ui/home/PartsRes.h"

class CardItemLayout;
class UiDLTexture;

// The layouts of the board event's screen, its place, its host, and the pictures on them.
class EventCirclingLayoutRes : public PartsRes {
public:
    // The one with the lower number lies above.
    ENUM(eUI, CC8, CC7, CC6, CC9, CC3, CC5, BL, TR1, TL, TR, CL, TC, BR, BC1, BC, CR, CC, SUB_DICE_1, SUB_DICE_1_R,
         SUB_DICE_1_W, SUB_DICE_2_W, AUTO_STOP, NUM);
    static constexpr float MOVE_BG_VALUE = 100;

    EventCirclingLayoutRes();
    ~EventCirclingLayoutRes() override;
    void Setup(const MenuEventBase::Event_t& event);
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;

    GameUiSpine* SpineObj() const { return m_Host ? m_Host->SpineObj() : nullptr; }
    CardItemLayout& BonusItem() const { return *m_BonusItem; }
    CardItemLayout& BoostItem() const { return *m_BoostItem; }
    void SetBgPos(Vec2 pos);  // as far as the board is scrolled
    void SetDispActive(bool on);
    // Puts a picture of the event into a view, which stays hidden until it is there.
    void LoadPicture(eUI part, const std::string& file, std::vector<std::string> views, const std::string& parent = {});
    // The picture behind the board changes with the laps.
    static int32_t BgNumber(const UserQuestOpList& event);

private:
    void ShowBg();
    const MenuEventBase::Event_t* m_Event = nullptr;  // the menu's
    Ptr<GameUiObject> m_UiBgObj;
    Vec2 m_BgPlace;
    Ptr<UiDLTexture> m_bgTexture;
    Ptr<EventUiSpine> m_Host;
    Ptr<CardItemLayout> m_BonusItem, m_BoostItem;
    int32_t m_imageLoadCounter = 0;
};
