/*
 * Estimates the server's present time from dates in its replies, and turns dates and spans into
 * text for the player. A reply's date is parsed, moved into the device's zone and compared with
 * the device's clock; the smoothed difference is what GetServerClock later subtracts. The
 * rest-time functions build on ServerNow, so they also work on device time before a GameClock
 * exists. Zone offsets have to be set before a reply is read, because the shift is applied to the
 * sample at that moment.
 */
#include "data/GameClock.h"

#include <numeric>

#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "framework/util/JsonUtil.h"

namespace {
constexpr std::string_view SERVER_FORMAT = "yyyy'-'MM'-'dd HH':'mm':'ss";
std::string Two(int32_t number) { return ToTextPadded(number, 2); }
}  // namespace

// Both offsets start equal, so GetClientTime shifts by nothing until a server offset is set. The
// clock made last is the one the static functions use.
GameClock::GameClock() : m_LastServerDateTime(DateTime::Now()) {
    UpdateClientTimeZoneOffset();
    m_ServerTimeZoneOffset = m_ClientTimeZoneOffset;
    m_Current = this;
}
DateTime GameClock::ServerNow() { return m_Current ? m_Current->GetServerClock() : DateTime::Now(); }
DateTime GameClock::ToClientTime(DateTime serverDate) {
    // An unset date passes through unshifted; moved by even an hour, it would no longer be
    // recognised by isDefaultValue.
    const bool set = !DateTimeExtension::isDefaultValue(serverDate);
    return m_Current && set ? m_Current->GetClientTime(serverDate) : serverDate;
}

void GameClock::UpdateClientTimeZoneOffset() { m_ClientTimeZoneOffset = DateTime::LocalOffset(DateTime::UtcNow()); }

bool GameClock::ConvFromJdataToDatetime(std::string_view text, DateTime& date) {
    // 19 is the full length of a text such as "2024-01-31 08:05:09". On failure the caller's date
    // keeps its value.
    auto parsed = text.size() == 19 ? DateTime::Parse(text, SERVER_FORMAT) : std::nullopt;
    if (parsed) date = *parsed;
    return parsed.has_value();
}

void GameClock::SetServerClockJdata(const Json& reply, std::string_view key) {
    DateTime server;
    // A date that does not parse leaves the estimate and its samples as they were.
    if (!ConvFromJdataToDatetime(JsonUtil::GetString(reply, key), server)) return;
    m_LastServerDateTime = GetClientTime(server);
    // Positive when the device is ahead: 12:00:30 here against 12:00:00 there gives 30, which
    // GetServerClock takes off again.
    const double apart = (DateTime::Now() - m_LastServerDateTime).TotalSeconds();
    // Measures against the smoothed difference still in force, in seconds. With samples 5, 5, 5 a
    // first 300 is stored but smoothed away, leaving 5; at a second 300 both are far from 5, so
    // the list is emptied and the estimate becomes 300 at once.
    const auto isFar = [&](double sample) { return std::abs(sample - m_ClientTimeDiff.TotalSeconds()) > 120; };
    // One reply may be late, above all a repeated one. After two, one of the clocks was set: the older samples are
    // wrong.
    if (!m_DiffSecList.empty() && isFar(m_DiffSecList.back()) && isFar(apart)) m_DiffSecList.clear();
    m_ClientTimeDiff = UpdateClientTimeDiff(m_DiffSecList, apart);
}

// Averages the samples that lie within one standard deviation of the median. For 1, 1, 1, 9 the
// mean is 3, the deviation about 3.46 and the median 1, so 9 is dropped and the result is 1.
TimeSpan GameClock::UpdateClientTimeDiff(std::vector<double>& samples, double sample) {
    while (samples.size() >= 9) samples.erase(samples.begin());
    samples.push_back(sample);
    size_t n = samples.size();
    if (n == 1) return TimeSpan::FromSeconds(sample);
    auto average = [](const std::vector<double>& list) {
        return std::accumulate(list.begin(), list.end(), 0.0) / static_cast<double>(list.size());
    };
    double mean = average(samples), sum = 0;
    for (double one : samples) sum += (one - mean) * (one - mean);
    double deviation = std::sqrt(sum / static_cast<double>(n));
    // Sorts a copy, since the caller's list must stay in order of arrival: its front is the next
    // to be dropped, and SetServerClockJdata reads its back as the latest sample.
    auto sorted = samples;
    std::sort(sorted.begin(), sorted.end());
    double median = n % 2 ? sorted[n / 2] : (sorted[n / 2 - 1] + sorted[n / 2]) / 2;
    std::erase_if(sorted, [&](double one) { return one < median - deviation || one > median + deviation; });
    // The mean stands in for an empty list, whose average would be zero divided by zero.
    return TimeSpan::FromSeconds(sorted.empty() ? mean : average(sorted));
}

std::string GameClock::GetServerClockYYYYMMDDHHMMSS() const {
    return DateTimeExtension::ToStringYYYYMMDDHHMMSS(GetServerClock());
}

const DateTime DateTimeExtension::MySQLDefaultDateTime(1000, 1, 1);

std::string DateTimeExtension::ToStringHHMMSS(TimeSpan span) { return ToStringHHMM(span) + ":" + Two(span.Seconds()); }
// Hours are the total and do not wrap at a day: 26 hours 5 minutes is "26:05". ToStringMMSS treats
// minutes likewise, so 75 minutes 3 seconds is "75:03".
std::string DateTimeExtension::ToStringHHMM(TimeSpan span) {
    return ToText(static_cast<int64_t>(span.TotalHours())) + ":" + Two(span.Minutes());
}
std::string DateTimeExtension::ToStringMMSS(TimeSpan span) {
    return ToText(static_cast<int64_t>(span.TotalMinutes())) + ":" + Two(span.Seconds());
}

// Smaller units are cut off, not rounded: 1 day 23 hours shows as 1 day, and 30 seconds as 0
// minutes.
std::string DateTimeExtension::ToStringRestTime(TimeSpan span) {
    if (span.Days() >= 1) return ComMes(common_DaysLeft, {span.Days()});
    if (span.Hours() >= 1) return ComMes(common_HoursLeft, {span.Hours()});
    return ComMes(common_MinutesLeft, {span.Minutes()});
}
std::string DateTimeExtension::ToStringRestTime_HH_MM(TimeSpan span) {
    if (span.Days() >= 1) return ToStringRestTime(span);
    return ComMes(common_ClockAnother, {Two(span.Hours()) + ":" + Two(span.Minutes())});
}
std::string DateTimeExtension::ToStringRestTime_MM_SS(TimeSpan span) {
    if (span.Days() >= 1) return ToStringRestTime(span);
    return ComMes(common_ClockAnother, {Two(span.Minutes()) + ":" + Two(span.Seconds())});
}
std::string DateTimeExtension::ToStringRestTime_HH_MM_SS(TimeSpan span) {
    if (span.Days() >= 1) return ToStringRestTime(span);
    return ComMes(common_ClockAnother, {ToText(span.Hours()) + ":" + Two(span.Minutes()) + ":" + Two(span.Seconds())});
}
std::string DateTimeExtension::ToStringPrevTime(TimeSpan span) {
    if (span.Days() >= 1) return ComMes(common_UtilClock004, {span.Days()});
    if (span.Hours() >= 1) return ComMes(common_HoursAgo, {span.Hours()});
    if (span.Minutes() >= 1) return ComMes(common_MinutesAgo, {span.Minutes()});
    return ComMes(common_JustNow);
}

TimeSpan DateTimeExtension::GetRestTimeCore(DateTime now, DateTime target, Span ifNegative) {
    TimeSpan span = target - now;
    return ifNegative && span < TimeSpan() ? *ifNegative : span;
}
// Swapping the arguments turns "until" into "since": at 12:00 server time, a date of 10:00 gives
// minus 2 hours, or plus 2 with isReturn. ifNegative applies after the swap.
TimeSpan DateTimeExtension::GetRestTime(DateTime date, Span ifNegative, bool isReturn) {
    DateTime server = GameClock::ServerNow();
    return isReturn ? GetRestTimeCore(date, server, ifNegative) : GetRestTimeCore(server, date, ifNegative);
}
std::string DateTimeExtension::GetRestTimeString(DateTime date, bool isReturn) {
    return ToStringRestTime(GetRestTime(date, {}, isReturn));
}
std::string DateTimeExtension::GetRestTimeString(DateTime date, const std::optional<std::string>& ifNegative,
                                                 bool isReturn) {
    // The span is fetched without a replacement so that its sign is still there to choose the text
    // by.
    TimeSpan span = GetRestTime(date, {}, isReturn);
    return ifNegative && span < TimeSpan() ? *ifNegative : ToStringRestTime(span);
}
std::string DateTimeExtension::GetRestTimeString(DateTime date, Span ifNegative, bool isReturn) {
    return ToStringRestTime(GetRestTime(date, ifNegative, isReturn));
}
std::string DateTimeExtension::GetRestTimeString_HH_MM(DateTime date, bool isReturn) {
    return ToStringRestTime_HH_MM(GetRestTime(date, {}, isReturn));
}
std::string DateTimeExtension::GetRestTimeString_MM_SS(DateTime date, bool isReturn) {
    return ToStringRestTime_MM_SS(GetRestTime(date, {}, isReturn));
}
std::string DateTimeExtension::GetRestTimeString_HH_MM_SS(DateTime date, bool isReturn) {
    return ToStringRestTime_HH_MM_SS(GetRestTime(date, {}, isReturn));
}
// Counts by the device's own clock, so the date must already be in device time.
TimeSpan DateTimeExtension::GetClientRestTime(DateTime date, Span ifNegative) {
    return GetRestTimeCore(DateTime::Now(), date, ifNegative);
}
std::string DateTimeExtension::GetClientRestTimeString(DateTime date, Span ifNegative) {
    return ToStringRestTime(GetClientRestTime(date, ifNegative));
}

std::string UtilClock::GetSecToString(float seconds) {
    int32_t whole = ToInt(seconds);
    return ToText(whole) + ":" + Two(ToInt(seconds * 100) - whole * 100);
}
