#pragma once
#include <algorithm>

#include "engine/base/Base.h"
#include "engine/base/Error.h"
#include "engine/base/Math.h"

class SceneObject;

// Plays the game by a script of one command a line; empty lines and those that begin with # are skipped.
//
//   tap LAYOUT/NAME              the layout may be left out where the name is shown once
//   touch                        the middle of the screen, whatever is there
//   touch LAYOUT/NAME            where that is shown, else where the last touch was, whatever is there
//   touch X Y                    that pixel of the picture, from its upper left corner
//   press LAYOUT/NAME            until "release"
//   move X Y                     the finger that presses, as "drag" does
//   hold LAYOUT/NAME SECONDS
//   drag LAYOUT/NAME X Y         by so many canvas units, y up
//   type TEXT                    into the input field that has the focus
//   back                         the back key
//   gui CAPTION                  touches that control of a developer screen; "gui #2": its second text field,
//                                "gui 12:*": what begins like that
//   f1                           the developers' key
//   wait LAYOUT/NAME             until it is shown
//   until LAYOUT/NAME A B ...    plays on until it is shown: each time touches the first of A, B ... that answers
//   hear NAME                    until a sound with that in its name has begun since the last one that was heard
//   size WxH                     of the window, in pixels
//   scene NAME                   goes to that scene
//   frames N                     of a thirtieth of a second
//   shot FILE.png
//   answers FILE.png             the same, with colour only where a touch is answered
//   dump FILE.txt                the tree of shown parts with their texts
//   quit
//
// Names are those of the parts without what stands in brackets behind them; "NAME#2" is the second of several,
// "NAME#last" the lowest that takes touches, and "LAYOUT//NAME" lies directly in it. A line that cannot be fulfilled
// within its time ends the script.
class PlayScript {
public:
    static Result<PlayScript> Read(const std::string& path);
    // Patience: for how many seconds of game time a line may wait, at first as long as a fight lasts. A ninth of it
    // must pass in real time, too, for what comes over the network.
    explicit PlayScript(std::string_view text, double patience = 180);
    // A command of the game's own, before the script is read; asked every frame until it answers true.
    static void AddCommand(const std::string& name, std::function<bool(const std::string& argument)> act);
    // Whether the part that takes a touch would answer to it now; taps wait for that.
    static void SetAnswers(std::function<bool(SceneObject& part)> answers);

    // The shown parts of that name (without "#2"), and where one's middle lies in pixels from the lower left.
    static std::vector<SceneObject*> Shown(const std::string& name);
    static Vec2 Middle(const SceneObject& part);
    // Why a touch of the part would not be answered now; empty when it would.
    static std::string Untouchable(const SceneObject& part);

    // Once after each frame; what it does reaches the next one. `drawn`: the frame was drawn.
    void Step(bool drawn);
    bool WantsDrawing() const;                                     // the next frame must be drawn
    int32_t Done() const { return static_cast<int32_t>(m_Next); }  // commands
    void Skip(int32_t commands) { m_Next = std::min(static_cast<size_t>(commands), m_Commands.size()); }
    bool IsFinished() const { return m_Finished; }
    // "line 12: ..." when a line could not be fulfilled.
    const std::string& Error() const { return m_Error; }

private:
    struct Command {
        int32_t line;
        std::string name, argument;
    };
    enum class Progress { WAITING, BUSY, DONE };
    Progress Do(const Command& command, bool drawn);
    bool Reach(const std::string& name);  // puts the finger there, when a touch would be answered
    Progress Press(const std::string& argument, float seconds, Vec2 move);
    Progress PlayOn(const std::vector<std::string>& names);
    Progress PressControl(const std::string& caption);
    SceneObject* FindShown(const std::string& name);
    void Fail(const std::string& text);

    std::vector<Command> m_Commands;
    size_t m_Next = 0;
    int32_t m_Step = 0;  // within the command
    double m_Patience, m_Started = 0, m_StartedReal = 0, m_Frames = 0;
    static inline Vec2 s_Finger;  // stays where it is for the next script
    std::string m_Why, m_Error;   // why the line still waits
    bool m_Finished = false;
};
