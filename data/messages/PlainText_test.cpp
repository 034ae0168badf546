#include "data/messages/PlainText.h"

#include <gtest/gtest.h>

#include "engine/base/Json.h"
#include "engine/render/TextLayout.h"
#include "net/commands/Msg.h"

namespace {
size_t Letters(const std::string& text) {
    TextLayout layout;
    layout.Build(text, {}, {0, 0, 2000, 500});
    return layout.Characters().size();
}

TEST(PlainText, PlayersCannotTypeMarksAndTheOperatorCan) {
    const std::string typed = "<size=150><b>W</b>";
    NetMsgGetMsgList::DecodeData reply;
    ReadJson(R"({"guildList":[{"userName":"<b>a","msg":")" + typed + R"("}],"infoList":[{"msg":"<b>a</b>"}]})", reply);
    MakePlain(ValueTypeOf<NetMsgGetMsgList::DecodeData>(), &reply);
    EXPECT_EQ(Letters(reply.guildList[0].userName), 4u);
    EXPECT_EQ(Letters(reply.guildList[0].msg), typed.size());
    EXPECT_EQ(AsTyped(reply.guildList[0].msg), typed);
    EXPECT_EQ(Letters(reply.infoList[0].msg), 1u);
}
}  // namespace
