#include "features/raid/RaidStoryWindow.h"

#include "data/messages/GameMessage.h"
#include "scenes/SceneHome.h"

using Pushed = MenuStackRaidStoryWindow::eRaidStoryBtnPushType;

namespace {
class MenuRaidStoryWindowForm : public HomeWindowForm {
public:
    MenuRaidStoryWindowForm(bool epilogue, MenuStackRaidStoryWindow::Decide decide)
        : HomeWindowForm({"m_raid/root_m_raid_story"}, {}, PoolType::Resident), m_Epilogue(epilogue) {
        Gone = [this, decide = std::move(decide)] {
            if (decide && !SceneHome::IsTransition()) decide(m_Pushed);
        };
    }

private:
    void Fill() override {
        Window().SetText(0, ComMes(common_RaidStory_Select));
        Window().SetText(1, ComMes(common_CWinCommonHdText24));
        Window().SetBtnText(eUiBtnType::Btn00, UiMes(ui_RaidStory_Prologue));
        Window().SetBtnText(eUiBtnType::Btn01, UiMes(ui_RaidStory_Epilogue));
        Window().SetButtonForceOff(eUiBtnType::Btn01, m_Epilogue);
    }
    void PushBtn(eUiBtnType type) override {
        m_Pushed = type == eUiBtnType::Btn00 ? Pushed::OP : Pushed::ED;
        Close();
    }
    const bool m_Epilogue;
    Pushed m_Pushed = Pushed::CLOSE;
};
}  // namespace

Ptr<HomeWindowForm> MenuStackRaidStoryWindow::CreateForm() {
    return New<MenuRaidStoryWindowForm>(m_Epilogue, m_Decide);
}
