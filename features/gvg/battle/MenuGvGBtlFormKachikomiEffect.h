#pragma once
#include "engine/base/DateTime.h"
#include "features/gvg/battle/GvGBtlForm.h"
#include "framework/util/OfPlayer.h"

// A raid on a guild's boss. Others' are told from the side; the player's own takes the whole screen: a film, and his
// living attackers one after the other.
class MenuGvGBtlFormKachikomiEffect : public GvGBtlForm {
public:
    void Destroy() override;
    // `isOugi`: by a special move, else during a chance time.
    void StartEffect(int32_t guild, int64_t playerID, int32_t charaID, int32_t damage, bool isOwner, bool isOugi);
    bool UpdateEffect();
    void Skip();
    bool IsSelf() const { return m_State > SIDE; }
    static inline OfPlayer<bool> m_IsPlayingMovie = false;

private:
    void Init() override;
    void StartMovie();
    bool AppearCutin();
    void ShowScreen(bool on);
    void EndSelf();
    enum { DONE, SIDE, LOAD, IN, WAIT, CUTINS, OUT } m_State = DONE;
    enum { CUTIN_REQUEST, CUTIN_LOAD, CUTIN_IN, CUTIN_OUT } m_CutinStep = CUTIN_REQUEST;
    bool m_IsOugi = false;
    DateTime m_ChanceLimitTime;
    float m_WaitTimer = 0, m_Alpha = 0, m_TargetX = 0;
    Vec3 m_CurrentPos;
    std::vector<int32_t> m_AttackerCharaIDList;  // still to come
    GvGSidePanel m_Panel;
};
