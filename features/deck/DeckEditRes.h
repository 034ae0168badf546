#pragma once
#include "features/deck/DeckEditCorps.h"
#include "ui/home/HomeResBase.h"

class CardGageLayout;
class CardILayout;
class CardItemLayout;

// The layouts of the corps screen itself.
class DeckEditRes : public HomeResBase, public DeckEditTypes {
public:
    static constexpr const char *ROOT_BG_LAYOUT_PATH = "Layout/res_bg/root_res_bg_0000000_layout_root",
                                *LAYOUT_PATH_DECK_EDIT_BG = "Layout/m_unit/Resources/root_m_unit_bg_layout_root",
                                *LAYOUT_PATH_DECK_EDIT_SUB = "Layout/m_unit/Resources/sub_m_unit_set_layout_root",
                                *LAYOUT_PATH_DECK_EDIT_SUB_2 = "Layout/m_unit/Resources/sub_m_unit_set2_layout_root",
                                *LAYOUT_PATH_DECK_EDIT_LEADER = "Layout/m_unit/Resources/sub_m_unit_leader_layout_root";
    DeckEditRes* Setup(std::string path, DeckEditType type);
    void ContLoad() override;
    void Destroy() override;
    GameUiObject* UiObject() const { return m_UiObject; }
    GameUiObject* UiBgObject() const { return m_UiBgObject; }
    GameUiObject* UiBg2Object() const { return m_UiBg2Object; }
    GameUiObject* UiSubObject() const { return m_UiSubObject; }
    GameUiObject* UiSubObject2() const { return m_UiSubObject2; }
    GameUiObject* UiSubLeaderSkillObject() const { return m_UiSubLeaderSkillObject; }

private:
    std::string m_Path;
    DeckEditType m_EditType = DeckEditType::STORY;
    Ptr<GameUiObject> m_UiObject, m_UiBgObject, m_UiBg2Object, m_UiSubObject, m_UiSubObject2, m_UiSubLeaderSkillObject;
};

// Equal layouts, one for each place of a page.
class DeckEditPanelRes : public HomeResBase {
public:
    DeckEditPanelRes* Setup(std::string path, int32_t objNum) {
        m_Path = std::move(path), m_ObjNum = objNum;
        return this;
    }
    bool ContLoadPart() override;
    void Destroy() override;
    GameUiObject* UiObject(int32_t place) const { return m_UiObject[static_cast<size_t>(place)]; }

protected:
    std::string m_Path;
    int32_t m_ObjNum = 0;
    std::vector<Ptr<GameUiObject>> m_UiObject;
};
class DeckEditUnitEmptyRes : public DeckEditPanelRes {};

// The same with what lies in the panel of a character.
class DeckEditUnitRes : public DeckEditPanelRes {
public:
    struct Parts {
        Ptr<CardGageLayout> gage;
        Ptr<CardItemLayout> cardItem1, cardItem2, equipLayout1, equipLayout2, equipLayout3;
        Ptr<CardILayout> learnCard;
        int32_t spineId = 0;  // the number of its model, from 1; 0: none
        std::array<Ptr<CardItemLayout>*, 5> Items() {
            return {&cardItem1, &cardItem2, &equipLayout1, &equipLayout2, &equipLayout3};
        }
    };
    DeckEditUnitRes* Setup(std::string path, int32_t objNum, int32_t startSpineId);
    bool ContLoadPart() override;
    bool IsResReady() override;
    void Destroy() override;
    Parts& PartsOf(int32_t place) { return m_Parts[static_cast<size_t>(place)]; }

private:
    int32_t m_StartSpineId = 0;
    std::vector<Parts> m_Parts;
};
