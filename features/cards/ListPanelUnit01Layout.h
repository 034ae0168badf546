#pragma once
#include "features/cards/ListPanelLayout.h"
#include "features/cards/MenuListStack.h"

class CardILayout;

// One character in a list: a panel with its card, that can be chosen. It is the part root of layouts whose panel has
// the word "paste=unitpanel".
class ListPanelUnit01Layout : public ListPanelLayout {
public:
    // Why a card may not be a partner for breaking a limit; the first that holds.
    ENUM(eUseCharaFilter, NO_FILTER = -1, NONE, STORY_CORPS, GVG_CORPS, RAID_CORPS, TOWN_CORPS, FAVORITE_LOCK,
         AVATER_CHARA, HELPER_CHARA, TOWER_CORPS, HAVE_SUPPORT_CHARA, SET_SUPPROT_CHARA, FAVORITE_CHARA);

    std::function<bool(int64_t dbid)> CheckSameCharacterAction, CheckSameGroupCharacterAction;

    bool InitializeFromLayout(Layout* layout, TexUVListManager* uvMan) override;
    int32_t UserId() const { return m_UserId; }  // place in the player's stock
    int64_t DbId() const { return m_DbId; }
    CardILayout* ILayout() const { return m_ILayout; }

    void SetEnable(bool enable) { m_Enable = enable; }
    void SetBtnTab(MenuListStack::eBtnTab tab) { m_BtnTab = tab; }
    void SetCardLayout(Ptr<CardILayout> icon);
    void SetUnitId(int32_t id, int64_t dbId, int64_t compareDbId);
    void SetUnitId(int32_t id, int64_t dbId);  // in no list of MenuListStack
    void SetChangeMode();
    void CardUpdate();
    void SetSelectStateClear() override;
    void SetSelectState(bool flag, bool playSe) override;
    void SelectCardNo(int32_t no);  // shown only; -1: without the cursor
    void ChangeState(bool flag);    // the cursor
    void SetDispEditImage(bool visible);
    void SetEditImage();
    void ChangeSameGroupTexture();
    void SetTargetImage(bool value);
    // Every frame from all its buttons; their id is the card's place in the player's stock.
    void SetCallBackUpdateAction(const UiButtonHandler& update);
    void Release();
    static eUseCharaFilter CallbackUnitSelectFilter(int64_t dbId);

private:
    void CheckBtnDecide(eUiBtnType button) override;
    CardGageLayout* Gage() const override;
    void Tint(float dark = 0.6f);
    void SetEditSlice(const char* slice, bool shown);
    Images m_EffImage, m_EditImage, m_QuestTargetImage;
    Ptr<CardILayout> m_ILayout;
    MenuListStack::eBtnTab m_BtnTab = MenuListStack::eBtnTab::NONE;
    int32_t m_UserId = -1;
    int64_t m_DbId = -1;
    bool m_IsDispEditImage = true, m_IsTargetImage = true;
};
