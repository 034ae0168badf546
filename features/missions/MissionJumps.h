#pragma once
#include "scenes/SceneHomeTypes.h"

// What the player is asked before a mission leads him to the place where it is played.
class MissionJumps {
public:
    using eSceneTranType = SceneHomeTypes::eSceneTranType;
    ENUM(eAnswer, STOP, CONFIRM, NOT_OPEN);
    struct Question {
        eAnswer answer = eAnswer::STOP;
        std::string text, title;
        bool keepsId = false;  // the place is told which of its quests
    };
    static Question FromList(eSceneTranType type, int32_t tranId);
    static Question FromBoard(eSceneTranType type);  // the beginner's missions
    static Question FromTask(eSceneTranType type);   // the legion leader's tasks
    static bool IsPvPOpen();
    // What the place is told, after a question that keeps the id.
    static Ptr<SceneHomeTypes::sSceneTransitionArgument> ArgumentFor(eSceneTranType type, int32_t tranId);
};
