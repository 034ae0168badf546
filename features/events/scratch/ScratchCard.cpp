#include "features/events/scratch/ScratchCard.h"

#include <algorithm>
#include <set>

#include "engine/base/Number.h"

ScratchCard::ScratchCard(const Reply& reply, const Grades& grades) {
    for (auto& picture : reply.pictureList)
        m_Pictures.push_back({static_cast<BoxIconType>(picture.pictureKind), ParseInt(picture.imageId, -1)});
    const auto stop = std::ranges::find(m_Pictures, BoxIconType::Stop, &Picture::kind);
    m_Stop = static_cast<size_t>(stop - m_Pictures.begin()) + (stop == m_Pictures.end() ? 0 : 1);
    const auto grade = std::ranges::find(grades, reply.grade, &ScratchGradeList::grade);
    if (reply.outFlg == 1 || grade == grades.end()) return;
    m_GradeKey = std::min(reply.grade, LAW_GRADE_INDEX);
    m_WinningImage = grade->imageId;
}

bool ScratchCard::IsReach(size_t position, size_t opened) const {
    if (At(position).kind == BoxIconType::Continue) return false;
    for (size_t other = 0; other < opened; ++other)
        if (other != position && At(other).image == At(position).image) return true;
    return false;
}
int32_t ScratchCard::GetReachNum(size_t opened) const {
    std::set<int32_t> images;
    for (size_t position = 0; position < opened; ++position)
        if (IsReach(position, opened)) images.insert(At(position).image);
    return static_cast<int32_t>(images.size());
}
