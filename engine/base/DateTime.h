#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A signed length of time in steps of 100 ns.
struct TimeSpan {
    int64_t ticks = 0;

    static constexpr int64_t SECOND = 10'000'000;
    static constexpr int64_t DAY = 86400 * SECOND;
    static TimeSpan FromSeconds(double seconds);  // rounded to whole milliseconds
    static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
    static constexpr TimeSpan Of(int64_t hours, int64_t minutes, int64_t seconds) {
        return {(hours * 3600 + minutes * 60 + seconds) * SECOND};
    }

    // The parts as shown, for instance 26 h 5 min = 1 day, 2 hours, 5 minutes; all negative in a negative span.
    int32_t Days() const { return static_cast<int32_t>(ticks / DAY); }
    int32_t Hours() const { return static_cast<int32_t>(ticks / (3600 * SECOND) % 24); }
    int32_t Minutes() const { return static_cast<int32_t>(ticks / (60 * SECOND) % 60); }
    int32_t Seconds() const { return static_cast<int32_t>(ticks / SECOND % 60); }
    int32_t Milliseconds() const { return static_cast<int32_t>(ticks / 10000 % 1000); }
    double TotalDays() const { return static_cast<double>(ticks) / DAY; }
    double TotalHours() const { return static_cast<double>(ticks) / (3600 * SECOND); }
    double TotalMinutes() const { return static_cast<double>(ticks) / (60 * SECOND); }
    double TotalSeconds() const { return static_cast<double>(ticks) / SECOND; }
    double TotalMilliseconds() const { return static_cast<double>(ticks) / 10000; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan other) const { return {ticks + other.ticks}; }
    constexpr TimeSpan operator-(TimeSpan other) const { return {ticks - other.ticks}; }
    constexpr TimeSpan operator-() const { return {-ticks}; }
};

// A date and time without a zone, from 0001-01-01 (the default value) to the end of 9999. Results outside are limited.
struct DateTime {
    int64_t ticks = 0;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t t) : ticks(t) {}
    DateTime(int32_t year, int32_t month, int32_t day, int32_t hour = 0, int32_t minute = 0, int32_t second = 0);

    static DateTime Now();  // the device's zone
    static DateTime UtcNow();
    static DateTime Today() { return Now().Date(); }
    static DateTime FromUnix(int64_t seconds);  // UTC
    static TimeSpan LocalOffset(DateTime utc);  // the device's zone at that moment
    DateTime ToLocal() const { return *this + LocalOffset(*this); }
    DateTime ToUtc() const;  // of a local time
    int64_t ToUnix() const;  // of a UTC time; fractions cut off

    int32_t Year() const;
    int32_t Month() const;
    int32_t Day() const;
    int32_t DayOfYear() const;
    int32_t DayOfWeek() const { return static_cast<int32_t>((ticks / TimeSpan::DAY + 1) % 7); }  // 0 = Sunday
    int32_t Hour() const { return TimeOfDay().Hours(); }
    int32_t Minute() const { return TimeOfDay().Minutes(); }
    int32_t Second() const { return TimeOfDay().Seconds(); }
    int32_t Millisecond() const { return TimeOfDay().Milliseconds(); }
    DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::DAY); }
    TimeSpan TimeOfDay() const { return {ticks % TimeSpan::DAY}; }

    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddMonths(int32_t months) const;  // the last day of a shorter month

    // yyyy MM M dd d HH H mm m ss s fff; everything else, also between ' and ', stands for itself.
    std::string ToText(std::string_view format = "yyyy-MM-dd HH:mm:ss") const;
    static std::optional<DateTime> Parse(std::string_view text, std::string_view format = "yyyy-MM-dd HH:mm:ss");
    static int32_t DaysInMonth(int32_t year, int32_t month);

    constexpr auto operator<=>(const DateTime&) const = default;
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    constexpr TimeSpan operator-(DateTime other) const { return {ticks - other.ticks}; }
};
