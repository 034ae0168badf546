#pragma once
#include "engine/base/Base.h"

// The game's web pages by kind: URL(kind, path on the official site).
#define WEB_PAGES(URL)                                                 \
    URL(HELP_TOP, "/client/setcid/?cid=[cid]&ref=help")                \
    URL(HELP_QUEST_TOP, "/introduction/gameguide/")                    \
    URL(HELP_BATTLE, "/introduction/gameguide/")                       \
    URL(HELP_LIST, "/introduction/gameguide/")                         \
    URL(HELP_STRENG, "/introduction/gameguide/")                       \
    URL(HELP_ORG, "/introduction/gameguide/")                          \
    URL(HELP_GACHA, "/introduction/gameguide/")                        \
    URL(HELP_TRAVEL, "/introduction/gameguide/")                       \
    URL(HELP_RAID, "/introduction/gameguide/")                         \
    URL(HELP_GVG, "/introduction/gameguide/")                          \
    URL(HELP_GUILD, "/introduction/gameguide/")                        \
    URL(HELP_SALON, "/introduction/gameguide/")                        \
    URL(HELP_SHOP, "/introduction/gameguide/")                         \
    URL(HELP_GVGGUIDE, "/client/setcid/?cid=[cid]&ref=raruvevoguide")  \
    URL(GAME_ANNOUNCE, "/client/setcid/?cid=[cid]&ref=top")            \
    URL(TOKU_SHOU, "/client/setcid/?cid=[cid]&ref=asct")               \
    URL(TERMS_SERVICE, "/client/setcid/?cid=[cid]&ref=rule")           \
    URL(INFO, "/client/setcid/?cid=[cid]&ref=top")                     \
    URL(CUSTOMER, "/client/setcid/?cid=[cid]&ref=inquiry")             \
    URL(CUSTOMER_NO_CID, "/support/inquiry/")                          \
    URL(CHK_UPDATE, "/client/setcid/?cid=[cid]&ref=update")            \
    URL(OFFICIAL_SITE, "/")                                            \
    URL(EVENT_INFO_LEVEL_UP, "/client/news/i_lvup/")                   \
    URL(EVENT_INFO_ITEM_COLLECT, "/client/news/i_ombrek/")             \
    URL(EVENT_INFO_SCRATCH, "/client/news/i_scratch/")                 \
    URL(EVENT_INFO_RAID, "/client/news/i_kyuuen/")                     \
    URL(PRIVACY_POLICY, "/privacypolicy/app.html")                     \
    URL(EVENT_INFO_CYCLING, "/client/news/i_sugoroku/")                \
    URL(EVENT_INFO_ADVENT, "/client/news/i_kyousyuu/")                 \
    URL(EVENT_INFO_DISPATCH, "/client/news/i_haken/")                  \
    URL(EVENT_INFO_GVG_WAR, "/event/raruvevo/02/")                     \
    URL(OMBREK_STORY, "/client/collaboration/2020/ombrek/movie/list/") \
    URL(EVENT_INFO_TOWER, "/news/i_tower/")                            \
    URL(EVENT_INFO_SCOUT_ARENA, "/news/i_arena/")                      \
    URL(SEND_RULE, "/setcid/?cid=[cid]&ref=send_rule")                 \
    URL(INFO_GUILD_NEW_SKILL, "/news/i_rengou_effect/")

class UrlDefine {
public:
#define URL(Name, Path) Name,
    ENUM(eUrlType, WEB_PAGES(URL) NUM);
#undef URL

    // The official site, and the maker's own for the privacy policy; settings of the deployment, without "/" at the
    // end. `review` is the review server of the other mobile platform, with the hidden first part of its paths.
    static void SetHosts(const std::string& site, const std::string& maker, const std::string& review);
    static std::string GetUrl(int32_t type);
    static bool GetBrowserFlg(int32_t type);  // shown in the device's browser
    static void SetUrl(int32_t type, std::string url, bool flg);
};
