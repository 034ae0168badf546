#include "features/events/board/CirclingMap.h"

#include <algorithm>

#include "data/Records.h"

CirclingMap::CirclingMap(const UserQuestOpList& event, const IsCheckPoint& isCheckPoint)
    : m_BeforeSquareId(event.circleSquareIdBefore), m_SquareId(event.circleSquareId) {
    for (auto& record : event.circleMapList) {
        sMapData square;
        square.squareId = record.squareId, square.squareType = record.squareType;
        square.connectId = {record.upSquareId, record.rightSquareId, record.downSquareId, record.leftSquareId};
        square.squareImageId = record.squareImageId, square.bonusSquareImageId = record.bonusSquareImageId;
        square.mQuestId = record.questId, square.bonusQuestId = record.bonusQuestId;
        square.backImageId = record.backImageId, square.mapNo = record.mapNo;
        square.squarePos = {static_cast<float>(-record.squareX), static_cast<float>(record.squareY)};
        square.listIndex = static_cast<int32_t>(m_MapDataList.size());
        square.blankFlg = std::ranges::any_of(event.circleSelectSquareList,
                                              [&](auto& used) { return used.squareId == record.squareId; });
        square.checkPointFlg = isCheckPoint && isCheckPoint(record.squareId);
        m_MapDataList.push_back(square);
    }
}

const CirclingMap::sMapData* CirclingMap::Find(int32_t squareId) const {
    auto found = std::ranges::find(m_MapDataList, squareId, &sMapData::squareId);
    return found == m_MapDataList.end() ? nullptr : &*found;
}

// --- Where the squares lie

void CirclingMap::MapCreate(Vec2 pinSize, Vec2 start, Vec2 margin) {
    if (m_MapDataList.empty()) return;
    m_MapDataList[0].pos = start, m_MapDataList[0].setPosFlg = true;
    m_ScrollSize = {start.x, start.y, 0, 0};
    MapDataSet(0, pinSize);
    m_ScrollSize = {m_ScrollSize.x - margin.x, m_ScrollSize.y - margin.y, m_ScrollSize.width + 2 * margin.x,
                    m_ScrollSize.height + 2 * margin.y};
    const Vec2 shift{std::max(-m_ScrollSize.x, 0.0f), std::max(-m_ScrollSize.y, 0.0f)};
    for (auto& square : m_MapDataList) {
        square.pos += shift;
        if (square.squareType != eMapKind::BRANCH) continue;
        std::array<bool, eConnection::NUM> ways{};
        std::ranges::transform(square.connectId, ways.begin(), [](int32_t id) { return id > 0; });
        square.mapWayKind = GetMapWayKind(square.beforeDirection, ways);
    }
}

// Depth first, so a square that several ways reach lies where the first of them leads.
void CirclingMap::MapDataSet(size_t index, Vec2 pinSize) {
    constexpr Vec2 STEPS[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    for (size_t d = 0; d < eConnection::NUM; ++d) {
        auto& square = m_MapDataList[index];
        if (square.connectId[d] < 1) continue;
        const auto next = std::ranges::find_if(m_MapDataList, [&](auto& other) {
            return &other != &square && other.squareId == square.connectId[d];
        });
        if (next == m_MapDataList.end()) continue;
        square.nextListIndex[d] = next->listIndex;
        if (next->setPosFlg) continue;
        next->pos = square.pos + STEPS[d] * pinSize, next->setPosFlg = true;
        next->beforeDirection = GetBeforeDirection(static_cast<int32_t>(d));
        if (next->squareId == m_SquareId) m_NowMapIndex = next->listIndex;
        auto& all = m_ScrollSize;
        const Vec2 low{std::min(all.x, next->pos.x), std::min(all.y, next->pos.y)},
            high{std::max(all.XMax(), next->pos.x), std::max(all.y + all.height, next->pos.y)};
        all = {low.x, low.y, high.x - low.x, high.y - low.y};
        if (next->squareType != eMapKind::START_AND_GOAL) MapDataSet(static_cast<size_t>(next->listIndex), pinSize);
    }
}

int32_t CirclingMap::GetBeforeDirection(int32_t connect) {
    return connect >= 0 && connect < eConnection::NUM ? (connect + 2) % eConnection::NUM : eConnection::NUM;
}

int32_t CirclingMap::GetMapWayKind(int32_t before, const std::array<bool, eConnection::NUM>& connectFlg) {
    using Way = eMapWayKind;
    const auto [ru, rd, ld, lu] = connectFlg;
    if (rd && ru && ld) return Way::THREE_WAY_NO_LEFT_UP;
    if (rd && ru && lu) return Way::THREE_WAY_NO_LEFT_DOWN;
    if (rd && lu && ld) return Way::THREE_WAY_NO_RIGHT_UP;
    if (ru && lu && ld) return Way::THREE_WAY_NO_RIGHT_DOWN;
    switch (before) {
        case eConnection::RIGHT_UP:
            if (ld && (lu || rd)) return lu ? Way::RU_IN_RS_OUT : Way::RU_IN_LS_OUT;
            return rd && lu ? Way::RU_IN_LR_OUT : Way::LEFT_DOWN;
        case eConnection::RIGHT_DOWN:
            if (ld && (lu || ru)) return lu ? Way::RD_IN_LS_OUT : Way::RD_IN_LR_OUT;
            return ru && lu ? Way::RD_IN_RS_OUT : Way::LEFT_UP;
        case eConnection::LEFT_DOWN:
            if (lu && (ru || rd)) return rd ? Way::LD_IN_LR_OUT : Way::LD_IN_LS_OUT;
            return ru && rd ? Way::LD_IN_RS_OUT : Way::RIGHT_UP;
        case eConnection::LEFT_UP:
            if (ld && (ru || rd)) return rd ? Way::LU_IN_RS_OUT : Way::LU_IN_LR_OUT;
            return ru && rd ? Way::LU_IN_LS_OUT : Way::RIGHT_DOWN;
        default:
            return Way::LD_IN_LS_OUT;
    }
}

// --- Where the piece goes

std::vector<int32_t> CirclingMap::WaysOut(int32_t index, int32_t beforeId) const {
    std::vector<int32_t> ways;
    auto& square = Square(index);
    for (int32_t d = 0; d < eConnection::NUM; ++d)
        if (square.nextListIndex[size_t(d)] >= 0 && square.connectId[size_t(d)] != beforeId) ways.push_back(d);
    return ways;
}

void CirclingMap::Step(Walk& walk, int32_t next) {
    m_BeforeSquareId = Now().squareId;
    m_NowMapIndex = next;
    walk.squares.push_back(next);
    m_DirectionList.push_back(static_cast<int16_t>(Now().squareId));
    --walk.restPips;
    if (Now().checkPointFlg)
        walk.state = eMoveState::CHECK_POINT, walk.forcedStop = true;
    else if (next == 0)
        walk.state = eMoveState::GOAL, walk.forcedStop = true;
    if (next == 0) walk.restPips = 0;
}

CirclingMap::Walk CirclingMap::MoveOn(int32_t pips) {
    Walk walk{.squares = {}, .restPips = pips};
    while (walk.restPips > 0 && walk.state == eMoveState::MOVE) {
        const auto ways = WaysOut(m_NowMapIndex, m_BeforeSquareId);
        if (ways.size() != 1) {
            walk.forcedStop = true;
            if (ways.empty())
                walk.restPips = 0;
            else
                walk.state = eMoveState::CHOICE;
            break;
        }
        Step(walk, Now().nextListIndex[static_cast<size_t>(ways[0])]);
    }
    return walk;
}

CirclingMap::Walk CirclingMap::MoveAlong(const sRoadData& road, int32_t pips) {
    Walk walk{.squares = {}, .restPips = pips};
    for (int32_t next : road.m_DataIndex) {
        Step(walk, next);
        if (walk.state != eMoveState::MOVE) break;
    }
    // Over a chosen road the server is told of the goal twice.
    if (walk.state == eMoveState::GOAL) m_DirectionList.push_back(static_cast<int16_t>(Now().squareId));
    if (walk.state != eMoveState::MOVE || walk.restPips < 1) return walk;
    Walk rest = MoveOn(walk.restPips);
    rest.squares.insert(rest.squares.begin(), walk.squares.begin(), walk.squares.end());
    return rest;
}

std::vector<CirclingMap::sRoadData> CirclingMap::Roads(int32_t pips) const {
    std::vector<sRoadData> roads;
    for (int32_t direction : WaysOut(m_NowMapIndex, m_BeforeSquareId)) {
        sRoadData road{.direction = direction, .m_DataIndex = {}};
        int32_t before = Square(m_NowMapIndex).squareId,
                now = Square(m_NowMapIndex).nextListIndex[static_cast<size_t>(direction)];
        road.m_DataIndex.push_back(now);
        for (int32_t rest = pips - 1; rest > 0 && now != 0; --rest) {
            const auto ways = WaysOut(now, before);
            if (ways.size() != 1) break;
            before = Square(now).squareId;
            now = Square(now).nextListIndex[static_cast<size_t>(ways[0])];
            road.m_DataIndex.push_back(now);
        }
        road.m_GoalIndex = now;
        roads.push_back(std::move(road));
    }
    return roads;
}
