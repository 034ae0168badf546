#pragma once
#include "features/presents/PresentChoiceWindow.h"
#include "features/presents/PresentRules.h"
#include "game/BackKey.h"
#include "net/CommandCom.h"
#include "net/commands/Home.h"
#include "ui/GameUiDialogMain.h"
#include "ui/home/HeaderAndBar.h"

// Sells characters and equipment out of the box, at most 100 at a time.
class PresentSellWindowMenuStack : public MenuStackBase {
public:
    using SaleAct = std::function<void(const ReplyList<NetHomeSalePresent::sPresentList>&)>;
    PresentSellWindowMenuStack(MenuPresent2Types::PresentList data, SaleAct act,
                               std::function<void(int32_t)> rarityBackup, int32_t rarity)
        : list(std::move(data)), m_Act(std::move(act)), m_RarityBackup(std::move(rarityBackup)), m_Rarity(rarity) {}
    void MenuInsert() override;

    MenuPresent2Types::PresentList list;
    SaleAct m_Act;
    std::function<void(int32_t)> m_RarityBackup;  // where the bound is remembered
    int32_t m_Rarity;
};

class PresentSellWindowRes : public SortWindowRes {
public:
    static constexpr const char* LAYOUT_PATH = "Layout/mw_sort/root_mw_sort_present_1_layout_root";

protected:
    std::string GetPath() override { return LAYOUT_PATH; }
};

class PresentSellWindowForm : public PresentChoiceForm {
public:
    int32_t FilterType() const { return m_FilterFlag; }  // both, equipment, characters
    int32_t Rarity() const { return m_FilterTypeFlag; }
    int32_t m_FirstRarity = 3;

protected:
    std::string Name() const override { return "present_1"; }
    const std::vector<SortGroup>& Groups() const override;
    void SetTexts(GameUiObject& window) override;
    SortChoice Remembered() const override { return {.m_FilterTypeFlag = m_FirstRarity}; }
    void Remember(const SortChoice&) override {}
};

class PresentSellWindowMenu : public PresentChoiceMenu, public MenuPresent2Types {
public:
    static constexpr size_t m_PresentSaleLimitNum = 100;
    using RewardList = std::vector<GameUiDialogMain::sRewardList>;
    struct Choice {
        PresentList list;                // what can be sold, oldest first
        bool HaveNoSalePresent = false;  // something else of that choice cannot
    };

    void ResInsert() override;
    void FormInsert() override;
    void Destroy() override;
    static Choice GetList(const PresentList& data, int32_t filterType, int32_t rarity);
    static bool EnableSale(const sPresentData& data);
    static RewardList SaleRows(const PresentList& list);          // each thing once
    static RewardList GetRewardList(const RewardList& saleList);  // what they bring

    PresentList PresentDataList;
    PresentSellWindowMenuStack::SaleAct PresentSaleAct;
    std::function<void(int32_t)> m_SellRarityBackUp;
    int32_t m_Rarity = 3;

protected:
    void Decided() override;

private:
    using Step = void (PresentSellWindowMenu::*)();
    void Confirm(const RewardList& list, const std::string& title, const std::string& header, Step yes);
    void Tell(int32_t message, Step next);
    void RewardConfirm();
    void NetSale();
    void SetWaiting(bool waits);  // nobody leaves before the answer
    void Sold(const NetHomeSalePresent::DecodeData& reply);
    void SaleEndConfirm();
    void NoSaleConfirm();
    void Close() { MenuClose(); }

    Ptr<PresentSellWindowRes> m_Res;
    Ptr<PresentSellWindowForm> m_Form;
    Choice m_Choice;
    RewardList m_SaleList;
    bool m_Refused = false;  // by the server
    BackKey m_BackKey;
    HeaderAndBarOff m_BarsOff;
};

// The request for a sale.
class SalePresentCom : public CommandCom<NetHomeSalePresent> {
public:
    void SetSendData(std::vector<int64_t> ids) { m_Keys.userPresentId = std::move(ids); }
};
