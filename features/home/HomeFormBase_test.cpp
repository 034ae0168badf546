#include "ui/home/HomeFormBase.h"

#include <gtest/gtest.h>

#include "framework/screen/UnitBase.h"
#include "ui/home/HomeResBase.h"

namespace {
std::string g_Heard;

struct Layouts : HomeResBase {
    bool loaded = false;
    void ContLoad() override { g_Heard += "load "; }
    void ContInit() override { g_Heard += "init "; }
    bool IsResReady() override { return loaded && HomeResBase::IsResReady(); }
    void Destroy() override {
        HomeResBase::Destroy();
        g_Heard += "gone ";
    }
};
struct Form : HomeFormBase {
    ~Form() override { g_Heard += "end"; }
    Ptr<Layouts> layouts;
    void SetRootLayout(ResBase* res) override { layouts = As<Layouts>(res); }
    void ContInitStart() override { g_Heard += "start "; }
    void ContWaitMain() override { g_Heard += "step "; }
};
void Frames(int32_t frames) {
    while (frames--) {
        JobMan::ExecJob();
        FreeReleasedObjects();
    }
}
}  // namespace

TEST(HomeForm, RunsFromTheTimeItsLayoutsAreThereUntilItIsDestroyed) {
    for (bool loaded : {true, false}) {
        g_Heard.clear();
        auto layouts = New<Layouts>();
        auto form = New<Form>();
        form->SetResBase(layouts);
        Frames(3);
        layouts->loaded = loaded;
        Frames(3);
        form->Destroy();
        form = nullptr;  // the menu lets go of it at once
        Frames(2);
        EXPECT_EQ(g_Heard, loaded ? "load init start step step gone end" : "load gone end");
    }
}
