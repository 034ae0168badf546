#include "features/chat/ChatLayoutForm.h"

#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasText.h"
#include "engine/device/Input.h"
#include "engine/scene/SceneObject.h"
#include "scenes/HomeSceneTest.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeBottomButtonLayout.h"

namespace {
using Room = ChatLayoutFormTypes::eChatType;

struct ChatWindow : HomeScene {
    ChatWindow() {
        ReadSampleData();
        LiveAsIn("friends");
        GameUser::m_UserId = 100001;
    }
    static HomeBottomButton& Bar() { return *HomeBottomButton::Instance(); }
    static ChatLayoutForm& Form() {
        for (auto& form : Bar().m_FormList)
            if (auto* window = As<ChatLayoutForm>(form)) return *window;
        throw std::logic_error("no chat window");
    }
    static void Run(int32_t frames) {
        while (frames--) Frame();
    }
    static bool Shows(const std::string& text) {
        for (auto* top : ScenePlayer::TopLevel())
            for (auto* shown : top->GetAllBelow<CanvasText>())
                if (Contains(shown->Text(), text) && shown->Owner()->ActiveInHierarchy()) return true;
        return false;
    }
    // What the window comes to show within 10 seconds.
    static bool Comes(const std::string& text) {
        for (int32_t i = 0; i < 300 && !Shows(text); ++i) Frame();
        return Shows(text);
    }
    static bool IsWriting() { return As<ChatLayoutRes>(Bar().m_ResList[1])->m_MenuLayout->GetActive(); }
};
}  // namespace

TEST_F(ChatWindow, EachRoomListsItsOwn) {
    const struct {
        int32_t room;
        const char* text;
        bool writing;
    } rooms[] = {{Room::GUILD_TALK, "新しい紙芝居", true},
                 {Room::GUILD_BATTLE, "技の部隊", true},
                 {Room::GUILD_TACTICS, "灯の守り", true},
                 {Room::FOLLOW_SELECT, "玄太", false},
                 {Room::FOLLOWER_SELECT, "もみじ", false},
                 {Room::OFFICIAL, "灯の町へようこそ", false},
                 {Room::GvG_NOTICE, "との連合戦に", false},
                 {Room::RAID_NOTICE, "討伐へ", false},
                 {Room::SUBSCRIPTION, "仲間に入れてください", false},
                 {Room::SCOUT, "6/20人", false},
                 {Room::LEGION_TALK, "団の課題", false},
                 {Room::LEGION_LEADER, "頼りにしている", false},
                 {Room::LEGION_RECRUIT, "仲間を募集", true}};
    EXPECT_TRUE(server.Order("know legion.id 1"));
    EXPECT_TRUE(server.Order("know guild {\"guildId\": 71, \"post\": 1}"));
    GameUser::m_GuildPost = 1;  // whoever leads a guild hears who wants to join it
    Bar().OpenChat();
    EXPECT_TRUE(Comes("つながり"));
    for (auto& [room, text, writing] : rooms) {
        Form().OpenChatTab(room);
        EXPECT_TRUE(Comes(text)) << text;
        EXPECT_EQ(Bar().GetChatType(), room);
        EXPECT_EQ(IsWriting(), writing) << text;
    }
    Run(20);
    Input::AddBack();  // first to the groups of rooms, then out
    Run(3);
    EXPECT_FALSE(Shows("仲間を募集"));
    EXPECT_TRUE(Bar().IsOpenChat());
    Input::AddBack();
    Run(30);
    EXPECT_FALSE(Bar().IsOpenChat());
}

TEST_F(ChatWindow, ATalkBeginsFromElsewhereAndEndsWithTheTie) {
    Bar().OpenFriendChat(200002, "潮見", true);
    ASSERT_TRUE(Comes("灯り横丁へようこそ"));
    EXPECT_TRUE(Bar().IsOpenChat());
    EXPECT_EQ(Bar().GetForrowChatId(), 200002);
    Form().UpdateBtnAction();
    Run(20);
    server.AddFault({"/Msg/getFriendMsg", "code -20829", 1});
    Form().UpdateBtnAction();
    Run(20);
    EXPECT_TRUE(GameUiDialogMain::Instance()->GetDialogInitialize());
    EXPECT_FALSE(Shows("きのうは助かりました"));
}

TEST_F(ChatWindow, TheBalloonOfAMessageLeadsToItsRoom) {
    Run(60);  // what is unread at the beginning has been told
    auto& balloon = *As<HomeBottomButtonRes>(Bar().m_ResList[0])->m_InfoLayout;
    UnreadCountList counts;
    for (auto [kind, room] : {std::pair{8, Room::GUILD_TACTICS},
                              {9, Room::LEGION_TALK},
                              {10, Room::LEGION_LEADER},
                              {11, Room::LEGION_RECRUIT}}) {
        HomeBottomButtonForm::Newest message;
        message.msgType = static_cast<int16_t>(kind), message.msg = "灯";
        counts.guildNormal += 100;  // more than before
        for (auto& form : Bar().m_FormList)
            if (auto* bar = As<HomeBottomButtonForm>(form)) bar->SetNoticeChat(counts, &message);
        Run(10);
        auto* button = balloon.ButtonList()[0].Get();
        button->OnDown(), Run(8), button->OnClick();
        EXPECT_TRUE(Wait([&, room = room] { return Bar().GetChatType() == room; })) << kind;
        Run(60);
        Bar().CloseChat(true);
        Run(60);
    }
}

TEST_F(ChatWindow, OffersAreRefusedTogether) {
    Bar().OpenChat(Room::SCOUT);
    ASSERT_TRUE(Comes("のんびりした連合"));
    auto& res = *As<ChatLayoutRes>(Bar().m_ResList[1]);
    const auto press = [](UiButtonAnimeBase* button) { button->OnDown(), Run(8), button->OnClick(), Run(30); };
    auto* refuse = res.m_ChatLayout[ChatLayoutRes::eLayout::BOTTOM]->GetButton(eUiBtnType::Btn11);
    EXPECT_FALSE(refuse->IsEnableTouch()) << "none is chosen";
    const auto choose = [&] {
        for (auto& cell : res.m_ScrollList->Cells())
            for (auto* button : As<ChatCellBase>(cell)->m_ChatLeftObject->Root()->GetAllBelow<UiButtonAnimeBase>())
                if (button->UiBtnType() == eUiBtnType::Btn00 && button->Owner()->ActiveInHierarchy()) press(button);
        EXPECT_TRUE(refuse->IsEnableTouch());
    };
    choose();
    const auto real = std::exchange(Form().CancelScoutsAct, [](auto, auto task) { task(-20903); });
    press(refuse);
    EXPECT_TRUE(Comes("のんびりした連合")) << "the server has not done it";
    Form().CancelScoutsAct = real;
    choose();
    press(refuse);
    EXPECT_FALSE(Shows("のんびりした連合"));
    EXPECT_TRUE(Shows("誘いはありません"));
}
