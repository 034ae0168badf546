#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/WaitManager.h"
#include "game/BackKey.h"
#include "net/commands/Character.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class CardLLayout;

// Shows whether a skill was learned. At its end the screen that prepared it goes, too.
class LearnSKillMovStack : public MenuStackBase {
public:
    LearnSKillMovStack(int64_t learner, NetCharacterLearnSkill::DecodeData reply)
        : charaDbId(learner), m_Reply(std::move(reply)) {}
    void MenuInsert() override;

private:
    int64_t charaDbId;
    NetCharacterLearnSkill::DecodeData m_Reply;
};

class LearnSKillMovRes : public HomeResBase {
public:
    void ContLoad() override;
    void Destroy() override;
    Ptr<GameUiObject> bg, layoutCC, subLayoutCardL;
    Ptr<CardLLayout> cardLayout;
};

class LearnSKillMovMenu : public MenuHomeBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    int64_t charaDbId = -1;
    bool isSuccess = false;
    NetCharacterLearnSkill::DecodeData m_Reply;

private:
    void Pressed(eUiBtnType type);
    void Start();
    void SkipAll();
    void Tap();
    void onEnd();
    Ptr<LearnSKillMovRes> m_Res;
    WaitManager waitMan;
    BackKey m_BackKey;  // has no effect here
    HeaderAndBarHidden m_BarsHidden;
    bool m_Started = false, isSkip = false, m_CanTap = false;
};
