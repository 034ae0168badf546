#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/base/Number.h"

namespace chrono = std::chrono;

namespace {
constexpr int64_t UNIX_START = 719162 * TimeSpan::DAY;  // 1970-01-01
constexpr int64_t LAST = 3652059 * TimeSpan::DAY - 1;   // the end of 9999

chrono::year_month_day DateOf(int64_t ticks) {
    return chrono::sys_days(chrono::days(ticks / TimeSpan::DAY - UNIX_START / TimeSpan::DAY));
}

// The next piece of a format: a run of one pattern letter, or one literal character in `literal`.
std::string_view NextPiece(std::string_view& format, bool& quoted, char& literal) {
    while (!format.empty() && format[0] == '\'') quoted = !quoted, format.remove_prefix(1);
    if (format.empty()) return literal = 0, std::string_view();
    char first = format[0];
    bool pattern =
        first == 'y' || first == 'M' || first == 'd' || first == 'H' || first == 'm' || first == 's' || first == 'f';
    size_t length = 1;
    if (pattern && !quoted) {
        while (length < format.size() && format[length] == first) ++length;
    } else {
        literal = first;
    }
    std::string_view piece = format.substr(0, length);
    format.remove_prefix(length);
    return pattern && !quoted ? piece : std::string_view();
}
}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    double milliseconds = seconds * 1000 + (seconds < 0 ? -0.5 : 0.5);
    if (!(std::abs(milliseconds) < 9e14)) return {std::isnan(seconds) ? 0 : seconds < 0 ? INT64_MIN : INT64_MAX};
    return {static_cast<int64_t>(milliseconds) * 10000};
}

DateTime::DateTime(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second) {
    year = std::clamp(year, 1, 9999);
    month = std::clamp(month, 1, 12);
    day = std::clamp(day, 1, DaysInMonth(year, month));
    auto days = chrono::sys_days(chrono::year(year) / month / day).time_since_epoch().count();
    int64_t seconds = std::clamp(hour, 0, 23) * 3600 + std::clamp(minute, 0, 59) * 60 + std::clamp(second, 0, 59);
    ticks = UNIX_START + days * TimeSpan::DAY + seconds * TimeSpan::SECOND;
}

int32_t DateTime::DaysInMonth(int32_t year, int32_t month) {
    return static_cast<int32_t>(unsigned((chrono::year(year) / month / chrono::last).day()));
}

int32_t DateTime::Year() const { return int(DateOf(ticks).year()); }
int32_t DateTime::Month() const { return static_cast<int32_t>(unsigned(DateOf(ticks).month())); }
int32_t DateTime::Day() const { return static_cast<int32_t>(unsigned(DateOf(ticks).day())); }
int32_t DateTime::DayOfYear() const { return (*this - DateTime(Year(), 1, 1)).Days() + 1; }

DateTime DateTime::operator+(TimeSpan span) const {
    if (span.ticks > LAST - ticks) return DateTime(LAST);
    return DateTime(std::max<int64_t>(ticks + std::max(span.ticks, -LAST), 0));
}

DateTime DateTime::AddMonths(int32_t months) const {
    int64_t month = int64_t(Year()) * 12 + Month() - 1 + months;
    if (month < 12 || month >= 120000) return DateTime(month < 12 ? 0 : LAST);
    auto year = static_cast<int32_t>(month / 12), in = static_cast<int32_t>(month % 12 + 1);
    return DateTime(year, in, std::min(Day(), DaysInMonth(year, in))) + TimeOfDay();
}

DateTime DateTime::FromUnix(int64_t seconds) {
    return DateTime(UNIX_START) + TimeSpan{std::clamp<int64_t>(seconds, -1e11, 1e12) * TimeSpan::SECOND};
}
int64_t DateTime::ToUnix() const { return (ticks - UNIX_START) / TimeSpan::SECOND; }

TimeSpan DateTime::LocalOffset(DateTime utc) {
    std::time_t time = utc.ToUnix();
    std::tm local{};
    localtime_r(&time, &local);
    return {local.tm_gmtoff * TimeSpan::SECOND};
}

DateTime DateTime::ToUtc() const {
    DateTime guess = *this - LocalOffset(*this);
    return *this - LocalOffset(guess);
}

DateTime DateTime::Now() { return UtcNow().ToLocal(); }

std::string DateTime::ToText(std::string_view format) const {
    std::string text;
    bool quoted = false;
    char literal = 0;
    while (!format.empty()) {
        std::string_view piece = NextPiece(format, quoted, literal);
        if (piece.empty()) {
            if (literal) text += literal;
            continue;
        }
        int32_t value = 0;
        switch (piece[0]) {
            case 'y':
                value = Year();
                break;
            case 'M':
                value = Month();
                break;
            case 'd':
                value = Day();
                break;
            case 'H':
                value = Hour();
                break;
            case 'm':
                value = Minute();
                break;
            case 's':
                value = Second();
                break;
            case 'f':
                value = Millisecond();
                break;
        }
        text += ToTextPadded(value, static_cast<int32_t>(piece.size()));
    }
    return text;
}

namespace {
// "2024-01-02 03:04:05": what every reply is full of.
std::optional<DateTime> ParsePlain(std::string_view text) {
    static constexpr std::string_view SHAPE = "0000-00-00 00:00:00";
    int32_t part[6] = {};
    for (size_t i = 0, index = 0; i < SHAPE.size(); ++i) {
        uint32_t digit = static_cast<unsigned char>(text[i]) - '0';
        if (SHAPE[i] == '0' && digit < 10)
            part[index] = part[index] * 10 + static_cast<int32_t>(digit);
        else if (SHAPE[i] != '0' && text[i] == SHAPE[i])
            ++index;
        else
            return std::nullopt;
    }
    if (part[0] < 1 || part[1] < 1 || part[1] > 12 || part[2] < 1 ||
        part[2] > DateTime::DaysInMonth(part[0], part[1]) || part[3] > 23 || part[4] > 59 || part[5] > 59)
        return std::nullopt;
    return DateTime(part[0], part[1], part[2], part[3], part[4], part[5]);
}
}  // namespace

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view format) {
    if (text.size() == 19 && format == "yyyy-MM-dd HH:mm:ss") return ParsePlain(text);
    int32_t year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, milli = 0;
    bool quoted = false;
    char literal = 0;
    while (!format.empty()) {
        std::string_view piece = NextPiece(format, quoted, literal);
        if (piece.empty()) {
            if (!literal) continue;
            if (text.empty() || text[0] != literal) return std::nullopt;
            text.remove_prefix(1);
            continue;
        }
        size_t least = piece.size(), most = std::max<size_t>(least, 2), digits = 0;
        int32_t value = 0;
        while (digits < most && digits < text.size() && text[digits] >= '0' && text[digits] <= '9')
            value = value * 10 + text[digits++] - '0';
        if (digits < least) return std::nullopt;
        text.remove_prefix(digits);
        switch (piece[0]) {
            case 'y':
                year = value;
                break;
            case 'M':
                month = value;
                break;
            case 'd':
                day = value;
                break;
            case 'H':
                hour = value;
                break;
            case 'm':
                minute = value;
                break;
            case 's':
                second = value;
                break;
            case 'f':
                milli = value;
                break;
        }
    }
    if (!text.empty() || year < 1 || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month) ||
        hour > 23 || minute > 59 || second > 59)
        return std::nullopt;
    return DateTime(year, month, day, hour, minute, second) + TimeSpan{milli * int64_t(10000)};
}
