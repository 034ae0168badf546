#pragma once
#include "engine/base/Base.h"

// The board event's texts may begin with a voice, "<voice>cue</voice>" and a line break. Those of people whom the piece
// meets then have a line "PERSON-FIGURE-SKIN". What does not read like that is text.
struct CirclingText {
    std::string voice, body, skin;
    int32_t person = 0, figure = 0;

    static CirclingText Read(const std::string& text);
    static CirclingText ReadTalk(const std::string& text);
};
