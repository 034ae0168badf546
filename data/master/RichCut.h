#pragma once
#include <string>
#include <vector>

#include "engine/base/Text.h"

// Cutting texts with colour tags, in 16-bit units.
class RichCut {
public:
    explicit RichCut(std::u16string text) : m_Text(std::move(text)) {
        for (size_t at = 0; (at = m_Text.find(u"<color=", at)) != m_Text.npos;) {
            size_t end = m_Text.find(u'>', at);
            if (end == m_Text.npos) break;
            size_t close = std::min(m_Text.find(CLOSE, end), m_Text.size());
            m_Runs.push_back({at, end + 1, close, std::min(close + CLOSE.size(), m_Text.size())});
            at = m_Runs.back().after;
        }
    }

    // A coloured run: its opening tag, its text, its closing tag, what follows. One that is not closed ends with the
    // text.
    struct Run {
        size_t open, text, close, after;
    };
    static constexpr std::u16string_view CLOSE = u"</color>";
    const std::vector<Run>& Runs() const { return m_Runs; }
    const std::u16string& Text() const { return m_Text; }
    std::u16string Part(size_t from, size_t to) const { return m_Text.substr(from, to - from); }

    static size_t Visible(std::u16string_view text) {
        size_t count = 0;
        for (size_t at = 0; at < text.size(); ++at) {
            size_t end = text[at] == u'<' ? text.find(u'>', at) : text.npos;
            if (end != text.npos)
                at = end;
            else
                ++count;
        }
        return count;
    }
    // The first units, tags counted on top as if all stood before the cut.
    static std::u16string CutVisible(const std::u16string& text, size_t count) {
        return text.substr(0, text.size() - Visible(text) + count);
    }

private:
    std::u16string m_Text;
    std::vector<Run> m_Runs;
};
