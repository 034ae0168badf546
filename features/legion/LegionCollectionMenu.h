#pragma once
#include <array>

#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/UiScrollList.h"

class ParamLegionCollection;
class UiNew02Layout;

// What the player has earned from the legions: pictures, music for his home and equipment.
class LegionCollectionMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

struct LegionCollectionTypes {
    ENUM(eCollectionType, EQUIP = 1, BGM, PICTURE, STAMP, WALL_PAPER, VEZ_EQUIP);  // the server's groups
    struct CollectionValue {
        const ParamLegionCollection* param = nullptr;
        int32_t id = 0, groupId = 0, order = 0, prizeType = 0, prizeId = 0;
        bool isOpen = false;  // the player has it
    };
};

class LegionCollectionRes : public LegionRes {
public:
    ENUM(eUiObj, BG, HEADER, LEFT_MENU, LEFT_SELECT, SCROLL);
    LegionCollectionRes();
    void ContInit() override;
    void Destroy() override;
    void ShowNew(int32_t tab, bool shown);

private:
    std::array<Ptr<UiNew02Layout>, 3> m_NewIcons;
};

class LegionCollectionMenu : public WholeScreen, public LegionCollectionTypes {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;

protected:
    void Shown() override;
    void Cont() override;

private:
    void OnClickTab(eUiBtnType type);
    void OnClickLegion(eUiBtnType type);
    void ResetHomeBgm(eUiBtnType type);
    void Load();
    void ShowTabs();
    void ShowResetButton();
    void CheckNew();
    bool IsOpenCollection(int32_t collectionId) const;
    void OpenWindow(const CollectionValue& item);
    void OnClickSlideItem(int32_t direction);  // 0: the one before, 1: the next

    Ptr<LegionCollectionRes> m_Res;
    NetLegionGetCollectionList::DecodeData m_NetData;
    Ref<UiScrollList> m_ScrollList;
    std::vector<CollectionValue> m_CollectionValueList;
    std::array<bool, 3> m_TabNewFlagList{};
    int32_t m_ActiveType = eCollectionType::PICTURE, m_ActiveLegionId = 1, m_ChoiceOrder = 0;
    bool m_Listed = false, m_NeedUpdateList = false;
};

class LegionCollectionCell : public UiScrollList::CellBase, public LegionCollectionTypes {
public:
    static constexpr float TEXT_SIZE_H = 20;
    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClick) override;

private:
    void ShowEquip(const CollectionValue& item);
    const CollectionValue* m_value = nullptr;
};
