#pragma once
#include "engine/base/Base.h"

class GameEventScriptEffectInfo;
class GameUiEventScriptMain;
class GameUiObject;
class SceneObject;
class UiDLTexture;

// What a story scene shows besides its stage: an item, screen effects, the names of bosses and new characters, the
// title of a chapter, and the way into a cut scene and back.
class GameUiEventScriptCaption {
public:
    static constexpr float APPEAR_WAIT_COUNT = 6.2f;
    static constexpr int32_t APPEAR_SE_NO = 39;
    ENUM(eItemAnim, SHOW = 3, HIDE);

    explicit GameUiEventScriptCaption(GameUiEventScriptMain& main) : m_Main(main) {}
    void WorkInit();
    void InitStartFinal() { m_UpdateTitleImage = m_UpdateAppear = nullptr; }
    void Release();
    void Update();  // title and appearance

    void ItemBaseInitLayout(GameUiObject* object);
    void SetItemAnime(int32_t itemDataId, int32_t row);  // row: of eItemAnim
    void CreateEffect(int32_t number, int32_t depth, int32_t x, int32_t y);
    void CreateBgEffect(int32_t work, int32_t number);
    void StopEffect(int32_t number);
    std::vector<Ptr<GameEventScriptEffectInfo>>& GetEffList() { return m_EffList; }
    void SetEffectAnime(int32_t = 0);
    void OffEffectAnime();
    void ContBossNameTextureLoad(int32_t = 0);
    void SetBossNameAnime();
    void SetCapCharaAnime(int32_t number);
    bool ChkAppearEnd() const { return !m_UpdateAppear; }
    void TitleBaseInitLayout(GameUiObject* object);
    bool SetCapTitleAnime(int32_t number);  // false: its layout has not arrived yet
    bool ChkTitleEnd() const { return !m_UpdateTitleImage; }
    bool IsTitleLayout() const { return m_UiTitleBaseObject != nullptr; }
    bool IsItemLayout() const { return m_UiItemObject != nullptr; }
    void CutSceneCameraSetting(bool start);
    void ClearEventBackScreen();

private:
    using Step = void (GameUiEventScriptCaption::*)();
    void UpdateApperWait1();
    void UpdateCharaNameImage();
    void UpdateAppearWait2();
    void UpdateTitleImage();
    void UpdateTitleEndWait();
    void AddEffect(int32_t number, int32_t depth, int32_t x, int32_t y, GameUiObject* parent);
    void PlayCockpit(const char* view);

    GameUiEventScriptMain& m_Main;
    Ptr<GameUiObject> m_UiItemObject, m_UiTitleBaseObject;
    std::vector<Ptr<GameEventScriptEffectInfo>> m_EffList;
    Ptr<UiDLTexture> m_CharaNameImage, m_TitleImage;
    Step m_UpdateAppear = nullptr, m_UpdateTitleImage = nullptr;
    int32_t m_AppearId = 0;
    float m_AppearWaitTime = 0;
    Ref<SceneObject> m_EventBackScreen;
};
