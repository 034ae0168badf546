#include "ui/DiruzorOrizivUtil.h"

#include "data/Records.h"
#include "features/batting/DiruzorOrizivParamMgr.h"
#include "features/events/ImageName.h"
#include "features/home/MenuHomeStack.h"
#include "ui/DialogsFixture.h"

using Util = DiruzorOrizivUtil;

TEST(UiUtilities, StrikeZone) {
    const std::pair<int32_t, Vec3> cells[] = {{0, {}}, {1, {-1, 1}}, {3, {1, 1}}, {5, {}}, {9, {1, -1}}, {10, {}}};
    for (auto& [cell, at] : cells) EXPECT_EQ(Util::ConvertStrikeZoneIdx(cell), at) << cell;
    Vec3 corner = Util::ConvertStrikeZoneIdxToWorldPos(1);
    EXPECT_FLOAT_EQ(corner.x, -0.5f);
    EXPECT_FLOAT_EQ(corner.y, 1.039f);
    EXPECT_FLOAT_EQ(corner.z, -0.2f);
    auto* zone = SceneObject::Create("zone")->Add<DiruzorOrizivParamMgr>();
    zone->m_Param.m_SystemParam.m_StrikeZoneSize = 3;
    zone->m_Param.m_SystemParam.m_StrikeZonePos = {0, 10, 0};
    zone->m_Param.m_SystemParam.m_TutorialImageIdBuf = {1, 2, 3, 4};
    EXPECT_EQ(Util::ConvertStrikeZonePos(2, 1), Vec3(2, 11));
    EXPECT_EQ(
        Util::GetPlayTutorialImageList(),
        (Util::Names{"res_info_event_00000004.png", "res_info_event_00000002.png", "res_info_event_00000003.png"}));
    ScenePlayer::Reset();
    EXPECT_TRUE(Util::GetPlayTutorialImageList().empty());
    EXPECT_FLOAT_EQ(Util::ConvSpeedKMHtoMS(144), 40);
    EXPECT_FLOAT_EQ(Util::ConvSpeedMStoKMS(40), 144);
}

TEST(UiUtilities, QuadraticFormula) {
    struct Row {
        float a, b, c;
        bool solved;
        float x0, x1;
    };
    for (auto& row : {Row{1, -3, 2, true, 2, 1},
                      {-1, 3, -2, true, 2, 1},
                      {1, 0, 1, false, 0, 0},
                      {0, 2, -4, true, 2, 2},
                      {0, 0, 3, false, 0, 0}}) {
        float x0 = 9, x1 = 9;
        EXPECT_EQ(Util::QuadraticFormula(x0, x1, row.a, row.b, row.c), row.solved);
        EXPECT_EQ(x0, row.x0);
        EXPECT_EQ(x1, row.x1);
    }
}

TEST(UiUtilities, PictureNamesAndBanners) {
    using Event = ImageName::Event::eFormat;
    const std::tuple<Event, int32_t, const char*> names[] = {
        {Event::Bg, 1, "res_bg_0000001_set"},
        {Event::Logo, 12, "res_mtrl_event_logo_00000012.png"},
        {Event::StoryBtnBase, 99, "res_mtrl_event_storybtn_99"},
        {Event::StoryBtnBase, 100, "res_mtrl_event_storybtn_00"},
        {Event::Ticket, 10000, "res_mtrl_event_ticket_01_0000.png"},
        {Event::Tutorial, -1, ""},
        {Event::ShrineTuto, 5, "res_info_shrine_00000005.png"}};
    for (auto& [format, number, name] : names) EXPECT_EQ(ImageNameExtension::Name(format, number), name);
    BannerList banner;
    banner.link = "0";
    EXPECT_FALSE(Util::IsBannerValidTransition(&banner) || Util::IsBannerValidTransition(nullptr));
    banner.link = "5";
    EXPECT_TRUE(Util::IsBannerValidTransition(&banner));
    banner.link = "", banner.tranType = 2;
    EXPECT_TRUE(Util::IsBannerValidTransition(&banner));
}

namespace {
struct ElementLists : Dialogs {};
}  // namespace

TEST_F(ElementLists, MayHaveGaps) {
    EXPECT_TRUE(Util::UiCreate({}).empty());
    auto list =
        Util::UiCreate({"Layout/c_load/root_c_load_07_br_layout_root", "Layout/c_load/root_c_load_04_layout_root"});
    list.insert(list.begin() + 1, nullptr);
    EXPECT_FALSE(Util::UiIsReady(list));
    Run(3);
    EXPECT_TRUE(Util::UiIsReady(list));
    const Util::Names layers = {"root_c_load_07_br_set_c_load_07"};  // shorter than the list
    Util::UiSetInOutLayer(list, layers);
    Util::UiFadeIn(list, GameUpdate::eCanvasType::TOP);
    EXPECT_EQ(list[2]->Root()->Parent(), Util::GetUguiAnchor(GameUpdate::eCanvasType::TOP)->Owner());
    EXPECT_FALSE(Util::UiIsFadeEnd(list, layers));
    EXPECT_TRUE(Util::UiIsFadeEnd(list, {""}));
    EXPECT_EQ(Util::UiGetCellSize(list[0]), (Vec2{10, 10}));
    EXPECT_EQ(Util::UiGetCellSize(nullptr), (Vec2{10, 10}));
    EXPECT_FALSE(Util::GetUguiAnchor(GameUpdate::eCanvasType::NONE) ||
                 Util::GetUguiAnchor(GameUpdate::eCanvasType::NUM));

    MenuHomeStack::TownMode = true;
    ASSERT_TRUE(Util::OpenEventClosedDialog());
    Appear();
    Press(Window(), Btn::Ok);
    Run(30);
    EXPECT_FALSE(MenuHomeStack::TownMode) << "home, not its town";
}
