#pragma once
#include "data/master/ParamItem.h"
#include "features/gacha/GachaNewGetCardForm.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/ScreenCover.h"

class Camera;
class GameUiSpine;

// Characters whom the player has never met introduce themselves, one after another. The opener may hide what would lie
// over the scene while the screen is covered:
//     auto show = New<MenuGachaNewCardGetStack>(ids, Late(this, &Menu::GoOn));   show->PrevFunc = …
class MenuGachaNewCardGetStack : public MenuStackBase {
public:
    MenuGachaNewCardGetStack(std::vector<int32_t> charaIds, std::function<void()> ended)
        : m_CharaIds(std::move(charaIds)), m_EndFunc(std::move(ended)) {}
    void MenuInsert() override;

    template <class Rewards>
    static std::vector<int32_t> NewOnes(const Rewards& rewards) {
        std::vector<int32_t> ids;
        for (auto& reward : rewards)
            if (reward.kind == eRewardKind::CHARA && reward.newGroupFlg == 1) ids.push_back(reward.value);
        return ids;
    }

    std::function<void()> InitFunc, PrevFunc;  // the first is about to be seen; the last has gone, all still covered

private:
    const std::vector<int32_t> m_CharaIds;
    const std::function<void()> m_EndFunc;
};

class MenuNewCardGet : public MenuHomeBase {
public:
    ENUM(JOB_MODE, NONE, LOAD, IDLE, CHAR_RELOAD, FADE_OUT, PREV, FINISH);
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

    std::vector<int32_t> m_CharaIds;
    std::function<void()> InitFunc, PrevFunc, EndFunc;
    Ref<MenuStackBase> m_Stack;

private:
    void LoadCharacter();
    void ShowCharacter();
    void MessageEnd();
    void Cover();
    void ShowOthers(bool shown);  // header, bar, and the figures of the screens below
    int32_t VoiceSlot() const;

    Ptr<GachaNewGetCardRes> m_NewGetCardRes;
    Ptr<GachaNewGetCardForm> m_NewGetCardForm;
    Ptr<GameUiSpine> m_CharSpineObj;
    std::vector<Ref<Camera>> m_OtherFigures;
    JOB_MODE m_JobMode = JOB_MODE::NONE;
    size_t m_ResultIndex = 0;
    float m_LightSec = 0;  // since the figure stepped out of the light
    ScreenCover m_Cover;
    bool m_Alone = false;
    HeaderAndBarHidden m_BarsHidden;
};
