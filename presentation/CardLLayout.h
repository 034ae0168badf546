#pragma once
#include "framework/screen/UiButtonTypes.h"
#include "presentation/CardLLayoutBase.h"

class GameCardDataAdapter;
struct BoostSRes;

// The large card of a character, whose model is drawn into a place of the shared texture. The screen makes its element,
// binds it at once, and shows characters until it releases the card.
class CardLLayout : public Object, public CardLLayoutBase {
public:
    using Slot = RenderTextureMan::TYPE;
    ~CardLLayout() override;
    void SetLayout(Ptr<GameUiObject> obj, int32_t spineId, Slot type);
    void ReleaseLayout();
    // When it is ready now; a later start does not call.
    void SetCallbackInitLayout(const std::function<void(CardLLayout*)>& callback);
    bool IsReady() const { return m_IsReady && m_SpineIsReady; }
    bool SpineIsReady() const { return m_SpineIsReady; }
    bool IsSpineAssetLoadFinished() const { return m_IsSpineAssetLoadFinished; }
    GameUiSpine* GetSpine() const { return m_SpineObj; }

    void SetUnitId(int32_t id);
    void SetUnitDbId(int64_t id);
    void SetScoutArenaUnitId(int32_t id);
    void SetPicture() { DrawFor(false); }
    void SetScoutArenaPicture() { DrawFor(true); }
    void SetDispRaidIconFlg(bool flg);
    void SetDispTowerIconFlg(bool flg);
    void SetBgActive(bool active);
    void ShowModel(bool shown);  // with its background, also when it comes later

    // Taken at the next drawing.
    PROPERTY(bool, DispEventIconFlg, m_DispEventIconFlg)
    PROPERTY(bool, CardCapture, m_CardCapture)
    void SetMaxFlag(bool flg) { m_MaxFlag = flg; }
    void SetNameImageFlg(bool flg) { m_DispNameImage = flg; }
    void SetExSkillStatus(int32_t status) {
        if (status >= -1 && status <= 2) m_ExSkillStatus = status;
    }

    void SetTouchCharaStatusOpen(bool flg);
    void SetBtnCallback(std::function<void()> action);
    void SetCustomLongPressCallback(std::function<void()> action);  // in place of the status window
    void CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void OpenUnitStatus();

    std::function<void()> m_BtnAction, m_CustomLongPressAction;
    Slot m_Type = Slot::CARD_LARGE;
    Ptr<BoostSRes> m_BoostSRes;
    int64_t m_UnitDbid = -1;
    int32_t m_ExSkillStatus = -1;
    bool m_IsReady = false, m_IsSpineAssetLoadFinished = false, m_DispNameImage = true, m_DispEventIconFlg = true,
         m_DispRaidIconFlg = false, m_DispTowerIconFlg = false, m_MaxFlag = false, m_CardCapture = false;

private:
    void CallbackInitLayout();
    void CallbackUpdate();
    void DrawFor(bool scoutArena);
    void DrawNow();
    GameCardDataAdapter* OwnerCard() const;
    bool m_BoostNested = false, m_GageNested = false, m_FromArena = false, m_ShowsModel = true;
};
