#pragma once
#include <string>
#include <vector>

class SceneObject;

// What screens lose because a layout lacks the part that is to show it. To look for a part in vain is no loss: many
// screens fill several layouts in one way. It is one to show, write, paint or play there.
class MissingParts {
public:
    static std::string s_File;  // empty: nothing is noted

    static void NotFound(const std::string& layoutPath, const std::string& kind, const std::string& name,
                         const std::string& parent = {}, const std::string& parent2 = {});
    // The same for the layout that shows an object.
    static void NotFound(const SceneObject* object, const std::string& kind, const std::string& name,
                         const std::string& parent = {}, const std::string& parent2 = {});
    // Something went to the part that was not found last. Noted with whoever sent it.
    static void Lost();
    // The names that a layout leaves out on purpose.
    static void Allow(const std::string& layoutPath, const std::vector<std::string>& names);
};
