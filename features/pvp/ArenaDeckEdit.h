#pragma once
#include "data/player/OwnerCorps.h"
#include "features/cards/MenuListStack.h"
#include "features/pvp/ArenaCardRow.h"
#include "features/status/MenuUiStatusUnit.h"
#include "net/AskServer.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeWindow.h"

class OwnerChara;

// The decks of an arena side by side: that which attacks, and that which others fight. Every change is saved at once.
class ArenaDeckEditForm : public HomeWindowForm {
public:
    ENUM(eKind, ATTACK, DEFENCE);
    static constexpr int32_t NAME_LENGTH = 10;
    ~ArenaDeckEditForm() override;
    void ContRelease() override;
    std::function<void()> SwitchDeckTypeTop;  // the screen below shows the deck anew

    // Whom the list offers, and who may join those chosen: nobody twice.
    int32_t SelectFilter(int64_t dbid) const;
    bool OnSelectUnit(const std::vector<int64_t>& chosen, int64_t dbid) const;

protected:
    struct Setting {
        eArena arena;
        std::string layout;
        CardList::eUseListType list;
        SceneHomeTypes::SceneTab tab;
        PvpDecks& decks;
        int32_t &attackNo, &defenceNo;
    };
    explicit ArenaDeckEditForm(const Setting& setting);
    void Fill() override;
    bool IsFilled() const override;
    void FillList() override;
    void Cont() override;
    void PushBtn(eUiBtnType type) override;

    virtual void ShowTexts() = 0;
    virtual void Save(eKind kind) = 0;
    virtual void PushSpecialBtn() = 0;
    virtual void AttackDeckSwitched() {}

    OwnerChara* Chara(int64_t dbid) const;
    int32_t& No(eKind kind) const { return kind == eKind::ATTACK ? m_Setting.attackNo : m_Setting.defenceNo; }
    CorpsData& Corps(eKind kind) const;
    std::string LeaderSkill(eKind kind) const;
    void ShowDecks();
    template <class C>
    void Send(eKind kind);

    const Setting m_Setting;

private:
    void Turn(int32_t by);
    void Rename(eKind kind);
    void ChooseMembers(eKind kind);
    void Chosen(const std::vector<int64_t>& cards);
    void ShowAuto();

    std::array<Ptr<ArenaCardRow>, 2> m_Cards;
    HeaderBack m_HeaderBack;
    eKind m_Edited = eKind::ATTACK;
    UnitStatusWatch m_Status;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
};

template <class C>
void ArenaDeckEditForm::Send(eKind kind) {
    typename C::Keys keys;
    keys.type = static_cast<int16_t>(kind + 1);
    keys.activeNo = No(kind);
    std::vector<std::vector<int64_t>*> members{&keys.ucharaId1, &keys.ucharaId2, &keys.ucharaId3, &keys.ucharaId4};
    if constexpr (requires { keys.ucharaId5; }) members.push_back(&keys.ucharaId5);
    for (auto& corps : m_Setting.decks.CorpsList()[kind].CorpsList()) {
        keys.corpsNo.push_back(corps.ListId());
        keys.corpsNm.push_back(corps.CorpsName());
        for (size_t i = 0; i < members.size(); ++i) members[i]->push_back(std::max<int64_t>(corps.m_CharaDbId[i], 0));
    }
    AskServer<C>(std::move(keys), this, [this] {
        ShowDecks();
        if (SwitchDeckTypeTop) SwitchDeckTypeTop();
    });
}
