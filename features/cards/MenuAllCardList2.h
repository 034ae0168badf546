#pragma once
#include "features/cards/MenuListStack.h"
#include "game/BackKey.h"
#include "net/commands/User.h"
#include "ui/home/HeaderAndBar.h"

class CardListLayoutForm;
class CardListLayoutRes;
class MultiCorpListOugiLayoutRes;

// The shared list of the player's characters, equipment and items, as the list's argument wants it: its form, its
// requests, and where the player goes when he has chosen.
class MenuAllCardList2 : public MenuHomeBase {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    void UpdateListByExSkill();
    CardListLayoutForm* Form() const { return m_ListLayoutForm; }
    Ptr<MenuListStack::sListArgument> m_List;
    Ref<MenuListStack> m_Stack;

private:
    void DecideAction();
    void Leave();  // the list that lies over the asker's screen
    void SellAccess(const std::vector<int64_t>& sell_list, MenuListStack::eBtnTab inNowTab, std::function<void()> task);
    void EquipAccess(int64_t selectCharaId, const std::vector<int64_t>& equip_list, std::function<void()> task);
    void ContTutorial();

    Ptr<CardListLayoutRes> m_ListLayoutRes;
    Ptr<CardListLayoutForm> m_ListLayoutForm;
    Ptr<MultiCorpListOugiLayoutRes> m_ougiLayoutRes;  // to choose by secret skill
    std::optional<decltype(NetUserGetBookCharacterList::DecodeData::characterList)> m_bookCharaList;
    HeaderBack m_HeaderBack;
    BackKey m_BackKey;
    bool m_UpdateFlag = false, m_isNeedOugiPanel = false;
};
