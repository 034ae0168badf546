#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/ResBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "presentation/CardLLayoutBase.h"

struct BoostSRes;

// Makes ahead what a screen with several large cards needs, and waits until all of it is there.
class CardLLayoutRes : public ResBase {
public:
    using Slot = RenderTextureMan::TYPE;
    ENUM(MODE, LOAD, WAIT, END);
    struct Entry {
        Ptr<GameUiObject> card;
        Ptr<CardGageLayout> gage;
        Ptr<GameUiSpine> spine;
        Ptr<BoostSRes> boost;
        Slot slot;
    };
    CardLLayoutRes() { JobAdd(&CardLLayoutRes::ResExec); }
    ~CardLLayoutRes() override;
    CardLLayoutRes* Setup(const std::string& path, int32_t setObjectNum, int32_t startSpineId);
    static Slot GetRtSpineType(int32_t spine_id);  // a small place for each of the first ten
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    int32_t ObjNum() const { return static_cast<int32_t>(m_Entries.size()); }
    Entry& At(int32_t index) { return m_Entries.at(index); }
    Ptr<GameUiSpine> RenewSpine(int32_t index);  // for another character
    void Release(int32_t index);                 // the card and its model, once

private:
    void ResExec();
    MODE m_mode = MODE::LOAD;
    std::vector<Entry> m_Entries;
};

// The large card as a form, on an entry of those.
class CardLLayoutForm : public FormBase, public CardLLayoutBase {
public:
    ENUM(MODE, INIT, EFFECT_INIT, UPDATE, IDLE);
    CardLLayoutForm() { JobAdd(&CardLLayoutForm::JobExec); }
    CardLLayoutForm* SetLayout(CardLLayoutRes* res, int32_t index, int32_t callBackIndex = -1);
    void Destroy() override;
    void ReleaseLayout();

    void SetUnitDbid(int64_t id);
    void SetUnitId(int32_t id);
    void SetPicture();
    void SetTouchCharaStatusOpen(bool flg);
    void SetActiveFlg(bool flg);
    float GetInitSizeX() const { return m_InitSizeX; }
    float GetInitSizeY() const { return m_InitSizeY; }
    bool GetIsReadyLayout() const { return m_IsReadyLayout; }
    GameUiSpine* SpineLayout() const { return m_SpineObj; }
    void CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args);
    void OpenUnitStatus();

    // Set: the screen handles long presses itself.
    std::function<void(UiButtonAnimeBase*, const UiButtonAnimeUpdateEventArgs&)> CallBackBtnPressDecideUpdateFunc;
    MODE m_Mode = MODE::INIT;
    int64_t m_UnitDbid = -1;
    int32_t m_Index = 0;                                              // that the button reports
    int32_t m_StatusLevel = 1, m_StatusAwake = 0, m_StatusLimit = 0;  // which a character by his master id has there
    float m_InitSizeX = 0, m_InitSizeY = 0;
    bool m_IsReadyLayout = false;

private:
    void JobExec();
    void InitLayout();
    void Update();
    Ref<CardLLayoutRes> m_Res;
    Ptr<GameUiObject> m_BoostSObj;
    int32_t m_Entry = -1;
};
