#pragma once
#include "data/player/OwnerTown.h"
#include "features/shop/MenuShop2Types.h"
#include "ui/home/HeaderAndBar.h"

struct MenuUseItemStackTypes {
    ENUM(eUseType, STAMINA, RAID, PVP, SHRINE, VIP, TOWER, RELEASE_EQUIP_POTENTIAL, SCOUT_ARENA_STAMINA,
         SCOUT_ARENA_GUILD_BUFF, EQUIP_STENGHTEN_ITEM, NUM);

    // A row that the opener makes.
    struct sCustomItem {
        int32_t ItemId = 0;
        std::string Txt0, Txt1, Txt2, BtnTxt, NumTxt;
        bool Enabled = false;
        std::shared_ptr<MenuShop2Types::sShopList> ShopList;  // what the shrine sells through it
    };
    // What is to be raised, and what follows.
    struct sArgument {
        eUseType UseType = eUseType::STAMINA;
        std::function<int32_t()> GetNowValue, GetMaxValue;  // asked again after each use
        std::function<void()> AfterUseItemAction{};
        std::vector<sCustomItem> ItemList{};  // SHRINE, VIP, RELEASE_EQUIP_POTENTIAL
        int64_t Param = 0;     // the piece of equipment; whether a guild buff runs; the material's item id
        Ref<Object> Param2{};  // the form that strengthens equipment
        std::function<void()> CloseAction{};
    };
};

// The window in which the player spends items or stones for something that refills, or chooses an item.
class MenuUseItemStack : public MenuStackBase, public MenuUseItemStackTypes {
public:
    // caption0, caption1: instead of the window's title and the line below it.
    // need_point: with less than this the window says how much is needed, and closes when it is reached.
    // get_item_success: of the shrine and the strengthening, with the item and its number. closeAction: with whether
    // anything was used.
    explicit MenuUseItemStack(sArgument argument, int32_t need_point = 0, std::string caption0 = {},
                              std::string caption1 = {}, std::function<void(int32_t, int32_t)> get_item_success = {},
                              std::function<void(bool)> closeAction = {});
    void MenuInsert() override;
    void Close();
    static std::vector<sCustomItem> PotentialItems();  // what releases potential abilities

    sArgument m_Argument;
    int32_t m_NeedPoint = 0;
    std::string m_Caption0, m_Caption1;
    std::function<void(int32_t, int32_t)> m_GetItemSuccess;
    std::function<void(bool)> _closeAction;

private:
    HeaderAndBarOff m_BarsOff;
};
