#pragma once
#include "engine/base/Base.h"
#include "framework/util/OfPlayer.h"

class GameUiObject;
class MenuGvGBtlFormRooEffect;

// The head of a strike's fight: both guilds' points and defenders, as the battle around it goes on.
class GvGBtlInBattleContext : public Object {
public:
    static GvGBtlInBattleContext* Instance() { return m_Instance; }
    static void Create() {
        if (!m_Instance) m_Instance = New<GvGBtlInBattleContext>();
    }
    static void Destroy() { m_Instance = nullptr; }
    static void Update();
    void Setup(GameUiObject* header, MenuGvGBtlFormRooEffect* rootEffect);
    void NotifyUpdateWarSituation();

private:
    void ShowGuildPoint();
    void SetDefenseUnitNum(int32_t guild, int32_t unitNum);

    Ref<GameUiObject> uiHeader;
    Ref<MenuGvGBtlFormRooEffect> gvgBtlEffect;
    int32_t m_DefenseUnitCount[2]{};
    static inline OfPlayer<Ptr<GvGBtlInBattleContext>> m_Instance;
};

// In percent with one decimal; what is not empty is never shown as 0.
float GetGaugeRate(int64_t now, int64_t max);
// In the head of the battle screen or of a strike's fight.
void ShowGuildPoints(GameUiObject& header, int32_t guild, int64_t points, int64_t max);
