#include "features/quest/MenuQuestStack.h"

#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "features/quest/MenuHomeQuest.h"
#include "scenes/SceneHome.h"
#include "scenes/StackInWork.h"
#include "ui/UiButtonTypes.h"

namespace {
class MenuSampleQuest : public MenuOneLayout {
public:
    MenuSampleQuest() : MenuOneLayout("Layout/home/root_home_quest_layout_root") {}

protected:
    void InitLayout() override {
        HomeResource::Instance()->SetSubLayoutMode(HomeResource::eModeType::QUEST_TOP);
        constexpr int64_t USER_QUEST_ID = 1;
        m_Quest = New<MenuHomeQuest>(this, USER_QUEST_ID);
    }
    void OnButton(int32_t type) override { type == eUiBtnType::Btn01 ? m_Quest->Open() : SceneHome::PrevTransition(); }

private:
    Ptr<MenuHomeQuest> m_Quest;
};
}  // namespace

void MenuQuestStack::MenuInsert() {
    NotBuilt("the map of quests");
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<MenuSampleQuest>();
}
