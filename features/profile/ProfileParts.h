#pragma once
#include <span>

#include "net/commands/User.h"
#include "presentation/RenderTextureMan.h"
#include "ui/home/HomeResBase.h"

class CardILayout;
class CardLLayout;
class CardWideItemLayout;
class RankingTitleLayout;

// What the player's own profile and another player's show in the same way.
struct ProfileParts {
    using Data = NetUserGetUserData::DecodeData;
    static void SetGuild(GameUiObject& sheet, RankingTitleLayout& title, const Data& user, const std::string& rank);
    static void SetLegion(GameUiObject& card, const Data& user);
    static void SetLikes(GameUiObject& likes, int32_t count);
};

// The large card in its place, which it takes when it is drawn.
class ProfileCard {
public:
    void Reset(GameUiObject& place, GameUiObject* view);  // before another character is set
    void Cont(GameUiObject& place, GameUiObject* view, CardLLayout& card, bool isOpen);

private:
    bool m_Drawn = false, m_Shown = false;
};

// The layouts of a profile's first page: its parts, the sheet that scrolls in one of them, and the cards on both.
class ProfileRes : public HomeResBase {
public:
    struct Part {
        const char* path;
        AnchorPosition anchor;
        const char* inOutLayer;
    };
    struct Look {
        std::span<const Part> parts;
        const char* name;  // of the sheet: mw_status_user_NAME
        int32_t modelId;
        RenderTextureMan::TYPE modelTexture;
        float plateHeight;
    };
    void Destroy() override;
    bool IsResReady() override;
    void ContLoad() override;

    void SetUp();  // the sheet into its part, the cards on it
    void SetInOutAnim(bool isIn);
    void SetLastSibling();
    void ShowPlate(int32_t plateId, bool shown);

    std::vector<Ptr<GameUiObject>> m_UiObject;
    Ptr<GameUiObject> m_UiSubObject;  // the sheet
    Ptr<GameUiObject> m_CardL;
    Ptr<CardLLayout> m_CardLayout;
    Ptr<CardILayout> m_HelperCardILayout;
    Ptr<CardWideItemLayout> m_PlateCardILayout;
    Ptr<RankingTitleLayout> m_TitlePanel;
    ProfileCard m_Card;
    int32_t m_SiblingIndexMin = 0, m_SiblingIndexMax = 0;

protected:
    static constexpr size_t SCROLL = 2;  // of the parts
    explicit ProfileRes(const Look& look) : m_Look(look) {}

private:
    std::string SheetLayer() const;
    const Look& m_Look;
};
