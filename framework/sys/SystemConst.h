/*
 * Holds shared constants without any state: names of debug groups, render queues, layers with
 * their bit masks, file origins, languages and countries.
 */
#pragma once
#include "engine/base/Base.h"

struct SystemConst {
    struct DebugGroup {
        static constexpr const char *System = "system", *Scene = "scene", *Net = "net", *Gfx = "gfx",
                                    *Purchase = "purchase", *Info = "info", *Battle = "battle";
        /* Lists the names by hand; a new group must be added here too. */
        static constexpr const char* All[] = {System, Scene, Net, Gfx, Purchase, Info, Battle};
    };
    ENUM(RenderQueue, Background = 1000, Geometry = 2000, AlphaTest = 2450, Transparent = 3000, Overlay = 4000);
    /* The numbers are bit positions in the 32-bit masks of LayerMask and must stay within 0 to 31. */
    ENUM(Layer, Default = 0, TransparentFx = 1, IgnoreRaycast = 2, Water = 4, UI = 5, UserModelLow = 9, UserSprite = 10,
         UserModelHigh = 11, UserFade = 12, UserGUI = 13, UserMeshSprite = 14, UserSpine = 15, UserRtSpine = 16,
         UserGUI0 = 20, UserGUI1 = 21, UserGUI2 = 22, UserGUI3 = 23, UserGUI4 = 24, UserDebug = 31);
    struct LayerMask {
        /* One bit for each layer named, for example UserFade = 1 << 12 = 4096. UserGUI covers
           layer 13 alone, not UserGUI0 to UserGUI4. */
        static constexpr uint32_t Default = 1u << Layer::Default, TransparentFx = 1u << Layer::TransparentFx,
                                  IgnoreRaycast = 1u << Layer::IgnoreRaycast, Water = 1u << Layer::Water,
                                  UI = 1u << Layer::UI, UserModelLow = 1u << Layer::UserModelLow,
                                  UserSprite = 1u << Layer::UserSprite, UserModelHigh = 1u << Layer::UserModelHigh,
                                  UserFade = 1u << Layer::UserFade, UserGUI = 1u << Layer::UserGUI,
                                  UserMeshSprite = 1u << Layer::UserMeshSprite, UserSpine = 1u << Layer::UserSpine,
                                  UserRtSpine = 1u << Layer::UserRtSpine, UserDebug = 1u << Layer::UserDebug;
    };
    ENUM(FileFromType, Server, Storage, StreamingAsset);
    /* Counted from Unknown as 0, Chinese_zh_Hant is 9 and Chinese_zh_Hans 10, so the last two
       entries are second names for them; a language inserted earlier would break the match. */
    ENUM(Language, Unknown, Japanese, English, English_UK, French, German, Italian, Spanish, Netherlandic,
         Chinese_zh_Hant, Chinese_zh_Hans, Korean, Chinese_Traditional = 9, Chinese_Simplified = 10);
    /* Not in step with Language: China is 9 here, which is Chinese_zh_Hant there. */
    ENUM(Country, Unknown, Japan, UnitedStates, UnitedKingdom, France, Germany, Italy, Spain, Netherland, China, Taiwan,
         Korea);
};
