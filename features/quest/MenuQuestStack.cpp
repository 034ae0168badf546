#include "features/quest/MenuQuestStack.h"

#include "battle/GameBattle.h"
#include "data/player/GameUser.h"
#include "features/home/HomeBottomButton.h"
#include "features/home/HomeResource.h"
#include "scenes/SceneHome.h"
#include "scenes/StackInWork.h"
#include "ui/UiButtonTypes.h"

namespace {
class MenuSampleQuest : public MenuOneLayout {
public:
    MenuSampleQuest() : MenuOneLayout("Layout/home/root_home_quest_layout_root") {}

protected:
    void InitLayout() override { HomeResource::Instance()->SetSubLayoutMode(HomeResource::eModeType::QUEST_TOP); }
    void OnButton(int32_t type) override {
        if (type != eUiBtnType::Btn01) return SceneHome::PrevTransition();
        constexpr int64_t USER_QUEST_ID = 1;
        constexpr int32_t STORY = 1, FOLDER_ID = 90, QUEST_ID = 901, CONTINUES = 3;
        GameBattle::SetParamBeforeBattle(USER_QUEST_ID, FOLDER_ID, QUEST_ID, -1, GameUser::m_SelectCorpsNo, 0, GameBattle::eReturnScene::STORY,
                                         "", STORY, 0, {}, {}, 0, CONTINUES);
        GameBattle::SetQuestParam(false, "霧の桟橋", USER_QUEST_ID, 0, 0, 5, "", "", {});
        SceneHome::Transition(SceneHome::SceneTab::BATTLE_SCENE);
    }
};
}  // namespace

void MenuQuestStack::MenuInsert() {
    NotBuilt("the map of quests");
    MenuCreate<HomeBottomButton>(MenuType::LAUNCHER);
    MenuCreate<HomeResource>(MenuType::HEADER);
    MenuCreate<MenuSampleQuest>();
}
