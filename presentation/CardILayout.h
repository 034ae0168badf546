#pragma once
#include "framework/screen/UiButtonTypes.h"
#include "presentation/CardILayoutBase.h"

struct PvpCorpBonusList;

// The small card of a character. Its owner binds it to an element, says whose card it is and what it shows, and draws
// it with SetPicture once it is ready; from then on a new character is drawn at once.
class CardILayout : public Object, public CardILayoutBase {
public:
    using Callback = std::function<void(CardILayout*)>;
    static constexpr int32_t NO_SOUND = -1;

    void SetLayout(Ptr<GameUiObject> obj = {});  // none: an element of its own
    void ReleaseLayout();
    void SetCallbackInitLayout(Callback callback);

    // Whose card it is. A card of the player's wins over a master id.
    void SetUnitDbid(int64_t id, eDispLeaderType type = eDispLeaderType::NONE);
    void SetUnitId(int32_t id, eDispLeaderType type = eDispLeaderType::NONE, bool arena_shop = false);
    void SetScoutArenaUnitDbid(int64_t id, eDispLeaderType type = eDispLeaderType::NONE);
    void SetScoutArenaUnitId(int32_t id, eDispLeaderType type = eDispLeaderType::NONE);
    void SetSupportUnitDbId(int64_t id, int64_t baseCardId);
    void SetOpUnitData(const UserCharaList& chara);  // another player's, for the status window
    void SetFriendUserIdData(int64_t userId) { m_UserId = userId; }
    void SetSupportIndexForSelection(int32_t index) { m_SupportCharaIndexForSelection = index; }
    void SetLearnSkillCharaId(int32_t charaId) { m_LearnSkillCharaId = charaId; }

    // Taken at the next drawing.
    void SetInfoDispFlag(bool flg) { m_InfoDispFlag = flg; }
    void SetOugiDispFlag(bool flg) { m_OugiDispFlag = flg; }
    void SetIsEquipNowIconDispFlg(bool flg) { m_IsEquipNowIconDisp = flg; }
    void SetBoostIconDispFlg(bool flg) { m_BoostIconDisp = flg; }
    PROPERTY(bool, CardCapture, m_CardCapture)

    void SetPicture() { DrawFrom(eStore::PLAYER); }
    void SetScoutArenaPicture() { DrawFrom(eStore::SCOUT_ARENA); }
    void NoSetUnit(bool flg);  // false: the empty card
    void SetRaycastTarget(bool flg);

    void SetDispType(eDispStatusType type);
    eDispStatusType DispStatusType() const { return m_DispStatus; }
    void ClearDispType() { m_DispStatus = eDispStatusType::NONE; }
    void SetInfo(eDispStatusType type);
    void SetLevel(int32_t level, int32_t rarity, int32_t limitBreakNum);
    void SetNewImage(bool flg) { ShowNew(m_InfoDispFlag && flg); }
    void SetPvPBonusIcon(const PvpCorpBonusList* bonus);
    void UpdateLayout(int32_t /*cnt*/) {}

    void SetBtnAct(std::function<void()> act);
    void SetButtonSe(int32_t se) { m_PushBtnSe = se; }
    void BtnCallbackAnimEnd(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void OpenUnitStatus();
    void OpenSupportCharaStatus() { OpenSupport(false); }
    void OpenSupportCharaStatusForSelection() { OpenSupport(true); }
    void OpenOpUnitStatus();

    int32_t Type = 0;  // its owner's own
    Callback m_InitAct;
    std::function<void()> m_BtnTouchAct;
    std::shared_ptr<const UserCharaList> m_OpChara;
    int64_t m_UserId = -1, m_SupportBaseCardId = 0;
    int32_t m_SupportCharaIndexForSelection = -1, m_LearnSkillCharaId = -1, m_PushBtnSe = 0;
    bool m_InfoDispFlag = false, m_OugiDispFlag = false, m_BoostIconDisp = false, m_IsEquipNowIconDisp = false,
         m_IsSupportChara = false, m_IsScoutArenaShopChara = false, m_CardCapture = false;

private:
    void BtnCallbackInit();
    void SetOwned(int64_t id, eDispLeaderType type, eStore store);
    void DrawFrom(eStore store);
    void ReadOugi(View& view) const;
    GameCardDataAdapter* OwnerCard() const;  // none when the player has no such unit (any more)
    bool IsTowerBoosted() const;
    void OpenSupport(bool forSelection);
    void OpenSupportOfCard() { OpenSupport(m_SupportCharaIndexForSelection >= 0); }
    eStore m_OwnerStore = eStore::PLAYER;
};
