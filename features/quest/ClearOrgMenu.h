#pragma once
#include "features/deck/DeckEditUnitForm.h"
#include "features/quest/ClearOrgMenuStackTypes.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/MenuHomeBase.h"

// The corps with which somebody else cleared a quest: the corps screen, to be looked at only.

class ClearOrgUnitForm : public DeckEditUnitForm {
public:
    void SetCharacter(const UserCharaList& character);

protected:
    GameCardDataAdapter* Card() const override { return m_Adapter.get(); }
    int32_t Power(const OwnerChara& owner) const override;
    int32_t Value(const OwnerChara& owner, int32_t item) const override;
    void ShowEquips(const OwnerChara& owner) override;
    void ContIdle() override;
    void CallBackBtnPressDecideLayout(UiButtonAnimeBase*, UiButtonTypes::eState) override {}
    void CallBackBtnDecideLayout() override {}

private:
    UserCharaList m_CharaData;
    std::shared_ptr<GameCardDataAdapter> m_Adapter;  // none: the place is empty
};

class ClearOrgMenu : public MenuHomeBase, public ClearOrgMenuStackTypes {
public:
    void ResInsert() override;
    void FormInsert() override;
    Ptr<PrevData> m_PrevData;

private:
    void ShowCorps();
    void ChangeDisp();

    std::vector<UserCharaList> m_Characters;
    Ptr<DeckEditRes> m_Res;
    Ptr<DeckEditUnitRes> m_UnitRes;
    Ptr<DeckEditPanelRes> m_UnitEmptyRes;
    std::vector<Ptr<ClearOrgUnitForm>> m_UnitForm;
    DeckEditForm::eDispType m_DispType = DeckEditForm::eDispType::ABILITY;
};

class ClearOrgMenuStack : public MenuStackBase, public ClearOrgMenuStackTypes {
public:
    explicit ClearOrgMenuStack(PrevData* data) : m_PrevData(data) {}
    void MenuInsert() override;

private:
    Ptr<PrevData> m_PrevData;
};
