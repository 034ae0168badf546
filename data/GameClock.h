#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"

class Json;

// Estimates the server's present time, shown in the device's zone. Every rule that depends on time asks it.
class GameClock : public Object {
public:
    GameClock();
    static GameClock* Instance() { return m_Current; }
    // What the game's one clock says; before it is made, the device's time.
    static DateTime ServerNow();
    static DateTime ToClientTime(DateTime serverDate);

    DateTime m_LastServerDateTime;
    TimeSpan m_ClientTimeDiff;  // device minus server
    std::vector<double> m_DiffSecList;
    TimeSpan m_ServerTimeZoneOffset, m_ClientTimeZoneOffset;

    void UpdateClientTimeZoneOffset();
    void SetServerTimeZoneOffset(int64_t offsetSeconds) { m_ServerTimeZoneOffset = {offsetSeconds * TimeSpan::SECOND}; }
    TimeSpan ServerTimeZoneOffset() const { return m_ServerTimeZoneOffset; }
    void SetServerClockJdata(const Json& reply, std::string_view key);
    // Smooths over the last 9 samples, so that one slow reply does not shift the clock.
    static TimeSpan UpdateClientTimeDiff(std::vector<double>& samples, double sample);

    DateTime GetServerClock() const { return DateTime::Now() - m_ClientTimeDiff; }
    DateTime GetServerClockGvG() const { return GetServerClock(); }
    std::string GetServerClockYYYYMMDDHHMMSS() const;
    TimeSpan GetServerRemainTime(DateTime target) const { return target - GetServerClock(); }
    bool ChkServerClockCompare(DateTime target) const { return GetServerClock() < target; }
    TimeSpan GetClientRemainTime(DateTime target) const { return target - DateTime::Now(); }
    DateTime GetClientTime(DateTime serverDate) const {
        return serverDate + (m_ClientTimeZoneOffset - m_ServerTimeZoneOffset);
    }
    static bool ConvFromJdataToDatetime(std::string_view text, DateTime& date);
    void ContUpdate() {}
    void SetServerClockUnixTimeGvG(int64_t) {}

private:
    static inline Ref<GameClock> m_Current;
};

// Dates and lengths of time as the game shows them.
class DateTimeExtension {
public:
    static const DateTime MySQLDefaultDateTime;  // 1000-01-01: what the server sends for an unset date
    static bool isDefaultValue(DateTime date) { return date == MySQLDefaultDateTime || date == DateTime(); }

    static std::string ToStringYYYYMMDDHHMMSS(DateTime date) { return date.ToText("yyyy/MM/dd H:mm:ss"); }
    static std::string ToStringYYYYMMDDHHMM(DateTime date) { return date.ToText("yyyy/MM/dd H:mm"); }
    static std::string ToStringYYYYMMDD(DateTime date) { return date.ToText("yyyy/MM/dd"); }
    static std::string ToStringMMDDHHMM(DateTime date) { return date.ToText("M/d H:mm"); }
    static std::string ToStringMMDD(DateTime date) { return date.ToText("M/d"); }
    static std::string ToStringHHMMSS(DateTime date) { return date.ToText("H:mm:ss"); }
    static std::string ToStringHHMM(DateTime date) { return date.ToText("H:mm"); }
    static std::string ToStringMMSS(DateTime date) { return date.ToText("m:ss"); }
    static std::string ToStringDHHMM(DateTime date) { return date.ToText("d:H:mm"); }
    static std::string ToStringJsonParamFormat(DateTime date) { return date.ToText("yyyy-MM-dd HH:mm:ss"); }
    static std::string ToStringLegionYYYYMMDDHHMM(DateTime date) { return date.ToText("yyyy-MM-dd HH:mm:ss"); }
    static int32_t ToIntYYYYMMDD(DateTime date) { return date.Year() * 10000 + date.Month() * 100 + date.Day(); }

    static std::string ToStringHHMMSS(TimeSpan span);
    static std::string ToStringHHMM(TimeSpan span);
    static std::string ToStringMMSS(TimeSpan span);
    static int32_t ToIntHHMM(TimeSpan span) { return static_cast<int32_t>(span.TotalHours()) * 100 + span.Minutes(); }
    // "3 days left", in the largest unit that is not 0; below a day the others show hours, minutes and seconds.
    static std::string ToStringRestTime(TimeSpan span);
    static std::string ToStringRestTime_HH_MM(TimeSpan span);
    static std::string ToStringRestTime_MM_SS(TimeSpan span);
    static std::string ToStringRestTime_HH_MM_SS(TimeSpan span);
    static std::string ToStringPrevTime(TimeSpan span);  // "3 days ago"

    // Until a date by the server's clock; isReturn: since then. ifNegative takes the place of a negative span.
    using Span = std::optional<TimeSpan>;
    static TimeSpan GetRestTimeCore(DateTime now, DateTime target, Span ifNegative = {});
    static TimeSpan GetRestTime(DateTime date, Span ifNegative = {}, bool isReturn = false);
    static std::string GetRestTimeString(DateTime date, bool isReturn = false);
    static std::string GetRestTimeString(DateTime date, const std::optional<std::string>& ifNegative, bool isReturn);
    static std::string GetRestTimeString(DateTime date, Span ifNegative, bool isReturn);
    static std::string GetRestTimeString_HH_MM(DateTime date, bool isReturn = false);
    static std::string GetRestTimeString_MM_SS(DateTime date, bool isReturn = false);
    static std::string GetRestTimeString_HH_MM_SS(DateTime date, bool isReturn = false);
    static TimeSpan GetClientRestTime(DateTime date, Span ifNegative = {});
    static std::string GetClientRestTimeString(DateTime date, Span ifNegative = {});
};

struct UtilClock {
    static std::string GetSecToString(float seconds);  // 12.345 is "12:34"
};
