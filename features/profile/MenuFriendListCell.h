#pragma once
#include "data/player/MenuBaseFriendListTypes.h"
#include "ui/UiScrollListBase.h"

class MenuFormFriendList;

// A player in one of the friend screen's lists, with what can be done with him there.
class MenuFriendListCell : public UiScrollCell, public MenuBaseFriendListTypes {
public:
    ENUM(eFollowScreenType, FOLLOW_LIST, FOLLOWER_LIST, BLOCK_LIST, SEARCH);
    ENUM(eFriendListCellBtn, PANEL = 10, FOLLOW_R, FOLLOW_RELEASE, FOLLOWER_RELEASE, BLOCK_RELEASE, FOLLOW_L);
    using Entry = std::shared_ptr<const sBaseFollowList>;
    struct FollowValue {
        eFollowScreenType m_Type;
        Entry m_List;
    };

    void Create(const ScrollValue& option) override;  // a Ref to the form, which hears of its buttons
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void AllButtonTouchSet(bool enable);
    void WaitForInAnim();  // hidden until then
    void StartInAnim();
    void StartOutAnim();
    static std::string LastAccessDateTimeString(TimeSpan ago);

private:
    void ShowMarks();
    void UpDataPanelButton();
    Ref<MenuFormFriendList> m_Form;
    FollowValue m_FollowValue{};
};
