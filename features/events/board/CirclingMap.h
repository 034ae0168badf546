#pragma once
#include "features/events/board/MenuEventCirclingTypes.h"

struct UserQuestOpList;

// The board of the dice event without its screen: its squares, where they lie, and where a throw leads. The first
// square is start and goal.
class CirclingMap : public MenuEventCirclingTypes {
public:
    using IsCheckPoint = std::function<bool(int32_t squareId)>;
    CirclingMap() = default;
    CirclingMap(const UserQuestOpList& event, const IsCheckPoint& isCheckPoint);

    // Lays the squares out from the start along their ways. `margin` stays free around them.
    void MapCreate(Vec2 pinSize, Vec2 start, Vec2 margin);
    Vec2 ScrollSize() const { return m_ScrollSize.Size(); }

    // A move as the piece walks it, and what follows.
    struct Walk {
        std::vector<int32_t> squares;
        eMoveState state = eMoveState::MOVE;
        int32_t restPips = 0;     // to be walked after the choice or the talk
        bool forcedStop = false;  // something stopped it
    };
    void BeginThrow() { m_DirectionList.clear(); }
    Walk MoveOn(int32_t pips);
    Walk MoveAlong(const sRoadData& road, int32_t pips);
    std::vector<sRoadData> Roads(int32_t pips) const;  // those that the piece may take from here

    sMapData& Now() { return m_MapDataList[static_cast<size_t>(m_NowMapIndex)]; }
    const sMapData& Square(int32_t index) const { return m_MapDataList[static_cast<size_t>(index)]; }
    const sMapData* Find(int32_t squareId) const;
    bool IsAtStart() const { return m_NowMapIndex == 0; }

    std::vector<sMapData> m_MapDataList;
    std::vector<int16_t> m_DirectionList;  // ids of the squares since the throw, as the server wants them
    int32_t m_NowMapIndex = 0;
    int32_t m_BeforeSquareId = 0;  // the piece never goes back there

    static int32_t GetBeforeDirection(int32_t connect);
    static int32_t GetMapWayKind(int32_t before, const std::array<bool, eConnection::NUM>& connectFlg);

private:
    void MapDataSet(size_t index, Vec2 pinSize);
    std::vector<int32_t> WaysOut(int32_t index, int32_t beforeId) const;  // directions
    void Step(Walk& walk, int32_t next);
    Rect m_ScrollSize;
    int32_t m_SquareId = 0;  // where the piece stands, until the layout finds it
};
