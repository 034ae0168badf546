#pragma once
#include "battle/GameBattle.h"
#include "battle/GameBattleData.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/hud/BtlFormUiMain.h"
#include "battle/scene/BtlMenuMain.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/source/SampleData.h"
#include "engine/base/Json.h"
#include "net/ApplyReply.h"
#include "net/commands/Home.h"
#include "scenes/SceneTest.h"
#include "ui/GameUiContDialog.h"

// A battle of the sample player's cards against themselves.
struct Battle : SceneTest {
    std::vector<int64_t> cards;

    Battle() : SceneTest("build/test_battle") {}
    ~Battle() override {
        MenuMan::DestroyMenuStack();
        MenuMan::MenuStackPop();
        SceneBtl::m_CalcMain = nullptr;
        GameUser::Clear();
        GameParam::Reset();
    }
    void SetUp() override {
        ReadSampleData();
        GameUser::Clear();
        decltype(NetHomeGetHomeList::data) home;
        ReadJson(*ReadTextFile("content/server/Home/getHomeList.json"), home);
        ApplyReply(home);
        for (const auto* card : GameUser::GetOwnerCharaAll()) cards.push_back(card->POwnerChara()->DbId());
        cards.resize(4);
        Launch();
        ScenePlayer::Load("Btl");
        while (!SceneBtl::m_CalcMain || !GameUiContDialog::ContLayoutInitAll()) Frame();
    }
    virtual void Launch() {
        auto launch = std::make_shared<PvPBattleDataClass>();
        launch->isAIMode = true;
        launch->aiBtlData = PvPAIBattleDataClass{cards, cards, 50, 0, 60, "", ""};
        GameBattle::SetParamBeforePvPBattle(launch);
    }
    BtlCalcMain& Calc() { return *SceneBtl::m_CalcMain; }
    bool RunUntil(int32_t step, int32_t frames = 60000) {
        while (frames-- > 0 && !Calc().m_BtlEndReq && Calc().m_StepMain != step) Frame();
        return Calc().m_StepMain == step;
    }
    BtlFormUiMain& Form() { return *Calc().m_MenuMain->m_FormUiMain; }
};
