#pragma once
#include "framework/util/NewShape.h"
#include "ui/GameUiSpine.h"

// The leaders of two guilds face to face, the player's on the right. One that there is no character for stays away.
class GuildLeaders {
public:
    GuildLeaders() = default;
    GuildLeaders(const GuildLeaders&) = delete;
    GuildLeaders& operator=(const GuildLeaders&) = delete;
    ~GuildLeaders() { Release(); }

    void Load(int32_t owner, int32_t enemy);  // master ids
    bool ContLoad();                          // once a frame until both stand in their places
    void Update();                            // once a frame from then on
    void Slide(bool in);
    void SetActive(bool shown);
    void Attack();
    void ShowOutcome(int32_t result);  // eGvGBtlResult: who has won is glad
    void Release();
    bool m_FromFar = false;  // they come in

private:
    void TurnCameras();

    enum eSide { OWNER, ENEMY };
    struct Leader {
        Ptr<GameUiSpine> spine;
        int32_t model = -1;
        bool placed = false;
    };
    Leader m_Leader[2];
    NewShape m_NewShape{[this] { TurnCameras(); }};
};
