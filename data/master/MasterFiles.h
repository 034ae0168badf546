#pragma once
// The master data's files in the order in which they are loaded: FILE(load step, name, reader). Some build on earlier
// ones.
// clang-format off
#define MASTER_FILES(FILE) \
    FILE(AREA_SETTING_INT, "m_area_int", Cells(19, AreaDataBase::SetList)) \
    FILE(AREA_SETTING_STRING, "m_area_string", Pairs(1, AreaDataBase::SetList)) \
    FILE(AREA_RANK_SETTING, "m_area_level_int", Cells(7, AreaRankDatabase::SetList)) \
    FILE(AREA_STORE_LIMIT, "m_area_store_limit_int", Cells(3, AreaStoreLimitDatabase::SetList)) \
    FILE(AREA_TROUBLE_INT, "m_dispatch_trouble_int", Cells(7, AreaTrouble::SetList)) \
    FILE(AREA_TROUBLE_STRING, "m_dispatch_trouble_string", Pairs(2, AreaTrouble::SetList)) \
    FILE(ITEM_LIST_INT, "m_item_int", Records(m_ParamItem)) \
    FILE(ITEM_LIST_STRING, "m_item_string", Texts(m_ParamItem, {Line(&ParamItem::m_Name), Block(&ParamItem::m_Content)})) \
    FILE(ITEM_SELL_SETTING, "m_item_sale_int", ItemSales()) \
    FILE(CHARA_PERSON_STRING, "m_character_person_string", Persons()) \
    FILE(CHARA_PARAM_INT, "m_character_int", Records(m_ParamChara, &m_ParamCharaMax)) \
    FILE(CHARA_PARAM_STRING, "m_character_string", Texts(m_ParamChara, {Line(&ParamChara::m_CardName), Line(&ParamChara::m_TitleName), Block(&ParamChara::m_FlavorText)})) \
    FILE(CHARA_LEVEL_INT, "m_character_level_int", LevelCaps()) \
    FILE(CHARA_LEVEL_UP_INT, "m_character_level_up_int", KeyedRows(m_CharaLevelUpParamList)) \
    FILE(CHARA_SKILL_INT, "m_skill_int", Records(m_ParamSkill, &s_SkillParamNum)) \
    FILE(CHARA_SKILL_STRING, "m_skill_string", SkillTexts(false)) \
    FILE(TENNANT_SETTING_INT, "m_store_int", Cells(10, StoreDataBase::SetList)) \
    FILE(TENNANT_SETTING_STRING, "m_store_string", Pairs(1, StoreDataBase::SetList)) \
    FILE(USER_LEVEL_LIST, "m_user_lv_int", PlayerLevels()) \
    FILE(CHARA_ABILITY_INT, "m_ability_int", Records(m_ParamAbility)) \
    FILE(CHARA_ABILITY_STRING, "m_ability_string", Texts(m_ParamAbility, DESCRIPTION(ParamAbility))) \
    FILE(CHARA_STRENGTH_INT, "m_character_strength_int", SizedRows(m_CharaStrengthDataList)) \
    FILE(CHARA_AWAKEN_INT, "m_character_awaken_int", SizedRows(m_CharaAwakenDataList)) \
    FILE(CHARA_CHARA_ENEMY_INT, "m_enemy_chara_int", Enemies()) \
    FILE(CHARA_CHARA_ENEMY_STRING, "m_enemy_chara_string", Texts(m_ParamEnemy, {Line(&ParamEnemy::m_CardName), Skip<ParamEnemy>()})) \
    FILE(EFFECT_LIST_STRING, "m_effect_string", Effects()) \
    FILE(BTL_OTHER_DATA_INT, "m_btl_data_int", BattleConstants()) \
    FILE(SPINE_PARAM_INT, "m_spine_int", Spines()) \
    FILE(SPINE_ANIM_PARAM_STRING, "m_spine_anim_string", LineRows(m_SpineAnimList)) \
    FILE(SPINE_EFF_PARAM_STRING, "m_spine_eff_string", SpineEffects()) \
    FILE(SPINE_ANIM_BREND_STRING, "m_spine_brend_string", SpineBlends()) \
    FILE(HEAT_MOVIE_STRING, "m_heatmovie_string", HeatMovies()) \
    FILE(BTL_ITEM_SKILL_INT, "m_btlitem_skill_int", BattleItemSkills()) \
    FILE(BTL_ITEM_SKILL_STRING, "m_btlitem_skill_string", SkillTexts(true)) \
    FILE(BTL_ITEM_GROUP_INT, "m_btlitem_group_int", SizedRows(m_BtlItemGroupList)) \
    FILE(BTL_AI_PATTERN_INT, "m_ai_type_int", SizedRows(m_BtlAiPatternList)) \
    FILE(GUILD_POST_INT, "m_guild_post_int", FixedRows(m_GuildPostDataList)) \
    FILE(GUILD_RANK_INT, "m_guild_rank_int", SizedRows(m_GuildRankDataList)) \
    FILE(HOSTESS_INT, "m_hostess_int", Records(m_ParamSalonHostess)) \
    FILE(HOSTESS_LEVEL_INT, "m_hostess_level_int", FixedRows(m_SalonHostessLevelDataList)) \
    FILE(HOSTESS_STRING, "m_hostess_string", Hostesses()) \
    FILE(HOSTESS_LECTURE_INT, "m_hostess_lecture_int", FixedRows(m_SalonHostessLectureDataList)) \
    FILE(GVG_ROUND_EFFECT_INT, "m_gvg_round_effect_int", Records(m_ParamGvGRoundEffect)) \
    FILE(GVG_ROUND_EFFECT_STRING, "m_gvg_round_effect_string", TextsFromZero(m_ParamGvGRoundEffect, {Line(&ParamGvGRoundEffect::m_Name)})) \
    FILE(CHARA_OUGI_INT, "m_secret_int", Records(m_ParamOugi)) \
    FILE(CHARA_OUGI_STRING, "m_secret_string", TextsFromZero(m_ParamOugi, {Skip<ParamOugi>(), Line(&ParamOugi::m_Name), Group(&ParamOugi::m_Content2Lines, &ParamOugi::m_Name), Line(&ParamOugi::m_Content), Line(&ParamOugi::m_Comment)})) \
    FILE(BOND_INT, "m_bond_int", FixedRows(m_BondDataList)) \
    FILE(BOND_LEVEL_INT, "m_bond_level_int", FixedRows(m_BondLevelDataList)) \
    FILE(SOUL_BOARD_INT, "m_soulboard_int", SoulBoard()) \
    FILE(UNIT_SELL_INT, "m_character_sale_int", SizedRows(m_CharaSaleDataList)) \
    FILE(AWAKE_STR_INT, "m_awaken_strength_int", SizedRows(m_AwakeStrDataList)) \
    FILE(BG_EFFECT_INT, "m_bg_effect_int", Records(m_ParamAdvBgEffect)) \
    FILE(BG_CC_INT, "m_bg_cc_int", BackgroundColours()) \
    FILE(EQUIP_INT, "m_equip_int", Records(m_ParamEquip)) \
    FILE(EQUIP_STRING, "m_equip_string", TextsFromZero(m_ParamEquip, {Line(&ParamEquip::m_DataName), Line(&ParamEquip::m_Name), Group(&ParamEquip::m_Content, &ParamEquip::m_Name), Line(&ParamEquip::m_ShortContent), Line(&ParamEquip::m_NameUnsettled)})) \
    FILE(EQUIP_EXP_INT, "m_equip_strength_exp_int", SizedRows(m_EquipExpDataList)) \
    FILE(EQUIP_STRENGTH_INT, "m_equip_strength_int", EquipLevels()) \
    FILE(EQUIP_SALE_INT, "m_equip_sale_int", SizedRows(m_EquipSaleDataList)) \
    FILE(SKILL_CONTEXT_STRING, "m_skill_context_string", SkillContexts()) \
    FILE(ASSET_START_INSTALL_LIST, "m_asset_start_string", LineList(m_AssetStartInstallList)) \
    FILE(AGONY_INT, "m_agony_int", SizedRows(m_EnemyAgonyDataList)) \
    FILE(SPINE_OTHER_STRING, "m_spine_other_string", SpineOthers()) \
    FILE(BATTING_CENTER_PARAM_STRING, "m_batting_center_param_string", Rest(m_ParamDiruzorOriziv)) \
    FILE(BGM_ID_LIST_STRING, "m_bgm_string", Music()) \
    FILE(LEGION_COLLECTION_IN, "m_legion_collection", Keyed(m_ParamLegionCollectionMap)) \
    FILE(LEGION_COLLECTION_STRING, "m_legion_collection_string", CollectionTexts()) \
    FILE(LEGION_INT, "m_legion_int", Named(m_ParamLegionBuf)) \
    FILE(LEGION_STRING, "m_legion_string", NamedTexts(m_ParamLegionBuf)) \
    FILE(LEGION_COLLECTION_GROUP_INT, "m_legion_collection_group", Named(m_ParamLegionCollectionGroupBuf)) \
    FILE(LEGION_COLLECTION_GROUP_STRING, "m_legion_collection_group_string", NamedTexts(m_ParamLegionCollectionGroupBuf)) \
    FILE(LEGION_FEVER_CATEGORY_INT, "m_legion_fever_category_int", Named(m_ParamLegionFeverCategoryBuf)) \
    FILE(LEGION_FEVER_CATEGORY_STRING, "m_legion_fever_category_string", NamedTexts(m_ParamLegionFeverCategoryBuf)) \
    FILE(LEGION_REWARD_LINEUP_INT, "m_legion_reward_lineup", Named(m_ParamLegionRewardLineupBuf)) \
    FILE(LEGION_LOVE_LEVEL_INT, "m_legion_love_level_int", Named(m_ParamLegionLoveLevelBuf)) \
    FILE(LEGION_LOVE_LEVEL_STRING, "m_legion_love_level_string", NamedTexts(m_ParamLegionLoveLevelBuf)) \
    FILE(LEGION_DONATE_RANK_BORDER_INT, "m_legion_donate_rank_border", Named(m_ParamLegionDonateRankBorderBuf)) \
    FILE(LEGION_TALK_INT, "m_legion_talk", Named(m_ParamLegionTalkBuf)) \
    FILE(LEGION_TALK_STRING, "m_legion_talk_string", NamedTexts(m_ParamLegionTalkBuf)) \
    FILE(LEGION_ACHIEVE_CATEGORY_INT, "m_achieve_complete_category_int", Named(m_ParamLegionAchieveBuf)) \
    FILE(LEGION_ACHIEVE_CATEGORY_STRING, "m_achieve_complete_category_string", NamedTexts(m_ParamLegionAchieveBuf)) \
    FILE(EX_SKILL_INT, "m_character_extra_skill_int", Named(m_ParamExSkillBuf)) \
    FILE(EX_SKILL_LEVELUP_INT, "m_extra_skill_strength_int", Named(m_ParamExSkillLevelUpBuf)) \
    FILE(PVP_BOSS_CHARA_INT, "m_character_pvp_boss_int", Keyed(m_ParamPvPBossCharaMap)) \
    FILE(PVP_REWARD_LINEUP_INT, "m_pvp_season_reward_lineup", RewardLineup()) \
    FILE(PVP_RANK_BOADOR_INT, "m_pvp_season_tier_border", Named(m_ParamPvPSeasonTierBuf)) \
    FILE(PVP_RANK_BOADOR_STRING, "m_pvp_season_tier_border_string", NamedTexts(m_ParamPvPSeasonTierBuf)) \
    FILE(PVP_REWARD_RANGE_INT, "m_pvp_season_rank_border", Named(m_ParamPvPRewardRangeBuf)) \
    FILE(PVP_HONOR, "m_pvp_honor_int", Records(m_ParamPvPHonor)) \
    FILE(BOSS_CARD_SPINE_ID, "m_bosscard_spine", SizedRows(m_BossCardSpineID)) \
    FILE(SKILL_LEARN_INT, "m_learn_skill_rate_int", Named(m_ParamSkillLearnBuf)) \
    FILE(TRAIT_INT, "m_trait_int", Keyed(m_ParamTraitMap)) \
    FILE(TRAIT_STRING, "m_trait_string", TraitTexts()) \
    FILE(CHARA_TRAIT_INT, "m_character_trait_int", Keyed(m_ParamCharaTraitMap)) \
    FILE(PVP_CONST_INT, "m_pvp_const", Keyed(m_ParamPvPConstMap)) \
    FILE(GACHA_SHRINE_INT, "m_shrine_message_int", SizedRows(m_GachaShrineParam)) \
    FILE(GACHA_SHRINE_STRING, "m_shrine_message_string", LineList(m_GachaShrineString)) \
    FILE(VIP_INT, "m_vip_int", Records(m_ParamVip)) \
    FILE(VIP_EFFECT_INT, "m_vip_effect_int", Records(m_ParamVipEffect)) \
    FILE(VIP_EFFECT_STRING, "m_vip_effect_string", Texts(m_ParamVipEffect, {Line(&ParamVipEffect::m_EffectTypeName), Block(&ParamVipEffect::m_Description, true)}))
// clang-format on
