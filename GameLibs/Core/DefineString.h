#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

// All fixed texts of the game, by table and key. They hold line breaks, and marks such as "%num%"
// that the asking screen replaces. From any thread.
class DefineString
{
public:
    enum Table {
        DEFINE_FILE_GENERAL,   // labels and captions of all screens
        DEFINE_FILE_POPUP,     // what popups say
        DEFINE_FILE_CONTIENT,  // continents
        DEFINE_FILE_OPENING,   // the opening story
        DEFINE_FILE_SERIF      // lines that figures speak
    };

    static const DefineString& getInstance();
    DefineString();

    // "" for a key that the table lacks.
    const std::string& getDefineString(Table table, std::string_view key) const;

private:
    std::array<std::map<std::string, std::string, std::less<>>, 5> _tables;
};

// The two tables that nearly every screen reads.
inline const std::string& generalText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_GENERAL, key);
}
inline const std::string& popupText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_POPUP, key);
}
