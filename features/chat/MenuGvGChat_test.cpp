#include "features/chat/MenuGvGChat.h"

#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "engine/scene/SceneObject.h"
#include "scenes/HomeSceneTest.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
struct GuildTalk : MenuStackBase {
    void MenuInsert() override { MenuCreate<MenuGvGChat>(MenuType::GVG_CHAT); }
};

// The guild's chat by itself, open on the battle room.
struct GuildChat : HomeScene {
    GuildChat() {
        ReadSampleData();
        GameUser::m_UserId = 100001;
        MenuMan::MenuStackPush(New<GuildTalk>());
        EXPECT_TRUE(Until([] { return MenuGvGChat::Instance() && MenuGvGChat::Instance()->HasForm(); }));
        Run(10);
        Menu().OpenChat(GvGChatLayoutForm::eChatType::GVG_CHAT);
        EXPECT_TRUE(Until([] { return Shows("先陣おつかれさま"); }));
    }
    static MenuGvGChat& Menu() { return *MenuGvGChat::Instance(); }
    static GvGChatLayoutForm& Form() { return *As<GvGChatLayoutForm>(Menu().m_FormList[0]); }
    static void Run(int32_t frames) {
        while (frames--) Frame();
    }
    template <class F>
    static bool Until(F isSo) {
        for (int32_t i = 0; i < 300 && !isSo(); ++i) Frame();
        return isSo();
    }
    static bool Shows(const std::string& text) {
        for (auto* top : ScenePlayer::TopLevel())
            for (auto* shown : top->GetAllBelow<CanvasText>())
                if (Contains(shown->Text(), text) && shown->Owner()->ActiveInHierarchy()) return true;
        return false;
    }
    static void Write(const std::string& text) {
        Form().CallbackMenuLayoutBtnAnimEnd(eUiBtnType::Btn00);
        Run(5);
        auto& panel = *ComKeyboard::Instance();
        for (auto* field : {panel.m_InputField.Get(), panel.m_InputArea3.Get(), panel.m_InputArea5.Get()})
            field->SetText(text);
        panel.OnClickSubmit();
        Run(60);
    }
    static void OpenStamps() {
        Form().CallbackMenuLayoutBtnAnimEnd(eUiBtnType::Btn01);
        Run(40);
    }
};

std::vector<int32_t> Favorites() {
    std::vector<int32_t> places;
    for (auto& stamp : GameUser::m_StampInfoList) places.push_back(stamp.hopeOrderNo);
    return places;
}
}  // namespace

TEST_F(GuildChat, SendsTextsAndStampsAndShowsThem) {
    std::vector<MenuGvGChat::sCallbackParam> told;
    Menu().SetSendMsgCallBack([&](auto& sent) { told.push_back(sent); });
    Write("今から出ます！");
    EXPECT_TRUE(Shows("今から出ます！"));
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].m_MsgType, 2);
    EXPECT_GT(told[0].m_SendMsgId, 0);
    Write("");
    EXPECT_EQ(told.size(), 1u);

    OpenStamps();
    Form().CallbackStampCellBtnAnimEnd(601);
    Run(20);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[1].m_StampId, 2);
    // Another visit gets both from the server.
    Menu().UpdateChat();
    EXPECT_TRUE(Until([] { return Shows("今から出ます！"); }));

    server.AddFault({"/Msg/sendMsg", "code -20827", 1});
    Write("これは？");
    EXPECT_EQ(told.size(), 2u);
    EXPECT_TRUE(GameUiDialogMain::Instance()->GetDialogInitialize());
}

TEST_F(GuildChat, FavouriteStampsKeepTheirOrder) {
    OpenStamps();
    auto& form = Form();
    const auto touch = [&](eUiBtnType button) {
        Ref<GameUiObject> window =
            Ref<GameUiObject>(As<GvGChatLayoutRes>(Menu().m_ResList[0])->m_StampListLayout.Get());
        window->GetButton(button)->OnDown(), Run(8), window->GetButton(button)->OnClick(), Run(20);
    };
    touch(eUiBtnType::Btn01);
    for (int32_t item : {601, 602, 603, 604}) form.CallbackStampCellBtnAnimEnd(item);
    form.CallbackStampCellBtnAnimEnd(602);
    EXPECT_EQ(Favorites(), (std::vector{-1, 1, -1, 2, 3, -1, -1, -1, -1}));
    touch(eUiBtnType::Close);  // as it was, and still open
    EXPECT_EQ(Favorites(), std::vector(9, -1));

    touch(eUiBtnType::Btn01);
    for (int32_t item : {608, 603}) form.CallbackStampCellBtnAnimEnd(item);
    touch(eUiBtnType::Btn02);
    Run(10);
    EXPECT_EQ(GameUser::m_StampInfoList[0].itemId, 608);
    EXPECT_EQ(Favorites(), (std::vector{1, 2, -1, -1, -1, -1, -1, -1, -1}));

    GameUser::m_StampInfoList.assign(21, {.itemId = 602, .stampId = 3});
    for (int32_t i = 0; i < 20; ++i)
        GameUser::m_StampInfoList[size_t(i)] = {
            .itemId = 1, .stampId = 50 + i, .hopeOrderNo = i + 1, .isFavorite = true};
    touch(eUiBtnType::Btn01);
    form.CallbackStampCellBtnAnimEnd(602);
    EXPECT_EQ(GameUser::m_StampInfoList[20].hopeOrderNo, -1) << "a 21st";
}

TEST_F(GuildChat, MessagesOfOthersFindTheirPlace) {
    using Rows = GvGChatLayoutForm::Rows;
    const DateTime today = GameClock::ServerNow().Date(), yesterday = today.AddDays(-1);
    Rows rows;
    for (DateTime day : {yesterday, yesterday, today, today})
        GvGChatLayoutForm::AddGuildCellList(rows, {.sendDate = day});
    EXPECT_EQ((*rows)[0].m_OverDateString,
              GameMessage::GetComMes(common_MonthDay, {yesterday.Month(), yesterday.Day()}));
    EXPECT_FALSE((*rows)[1].m_OverDateString);
    EXPECT_EQ((*rows)[2].m_OverDateString, GameMessage::GetComMes(common_ChatNewThisDay));
    EXPECT_FALSE((*rows)[3].m_OverDateString);

    Menu().AddGvGChatData({.id = 300, .sendDate = today, .userName = "潮見", .msg = "東の橋へ！"}, false);
    Menu().AddGvGChatData({.id = 301, .sendDate = today, .userName = "潮見", .msg = "作戦の話"}, true);
    Run(3);
    EXPECT_TRUE(Shows("東の橋へ！"));
    Form().SetChatType(GvGChatLayoutForm::eChatType::GVG_TACTICS);
    EXPECT_TRUE(Until([] { return Shows("灯の守り"); }));
    EXPECT_FALSE(Shows("東の橋へ！"));

    Form().SetChatType(GvGChatLayoutForm::eChatType::GVG_LOG);
    Run(10);
    Menu().AddGvGBattleLogInfoList({{"味方の話", 0}, {"相手の話", 1}, {"どちらでもない話", -1}});
    EXPECT_EQ(Form().GetDispGvGLogList()->size(), 3u);
    EXPECT_TRUE(Shows("相手の話"));
    Menu().CloseChat(false);
    Run(30);
    Menu().OpenChat(GvGChatLayoutForm::eChatType::GVG_TACTICS);
    EXPECT_TRUE(Until([] { return Shows("灯の守り"); }));
}
