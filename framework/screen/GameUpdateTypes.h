#pragma once
#include "engine/base/Base.h"

struct GameUpdateTypes {
    ENUM(SceneType, NONE = -1, HOME, BATTLE, GVG, TITLE, ERROR);
    // From the top down; FADE lies over the fade.
    ENUM(eCanvasType, NONE = -1, SYSTEM, OVER, TOP, UI, BOTTOM, FADE, NUM);
    ENUM(eBinLoadType, DOWNLOAD_ONLY, DOWNLOAD_AND_STORAGE, ENCRYPT_DOWNLOAD_AND_STORAGE, ENCRYPT_DOWNLOAD, NUM);
    // GameUpdate's property; the files that come read it.
    static inline eBinLoadType m_BinLoadType = eBinLoadType::ENCRYPT_DOWNLOAD_AND_STORAGE;
    ENUM(eAdjustType, PAYMENT, USER_REGIST, LOGIN, TUTORIAL, JOIN_GUILD, GVG_BATTLE, CLEAR_STORY, AGREE_TO_TERMS,
         CHANGE_EQUIP, EDIT_PARTY, CHARA_LEVEL_UP, CHARA_LIMIT_BREAK, START_DOWNLOAD, COMP_DOWNLOAD, NUM);
};
