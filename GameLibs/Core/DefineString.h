#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

// All fixed texts of the game, by table and key. A text may hold line breaks, and marks such as
// "%num%" that the screen replaces. Safe on any thread.
class DefineString
{
public:
    enum Table {
        DEFINE_FILE_GENERAL,   // labels and captions of all screens
        DEFINE_FILE_POPUP,     // the messages of popups
        DEFINE_FILE_CONTIENT,  // continents
        DEFINE_FILE_OPENING,   // the opening story
        DEFINE_FILE_SERIF      // lines that characters speak
    };

    static const DefineString& getInstance();
    DefineString();

    // Returns "" for a key that the table lacks, which also fails a headless run.
    const std::string& getDefineString(Table table, std::string_view key) const;

private:
    std::array<std::map<std::string, std::string, std::less<>>, 5> _tables;
};

// Short for getDefineString() with each of the tables.
inline const std::string& generalText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_GENERAL, key);
}
inline const std::string& popupText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_POPUP, key);
}
inline const std::string& continentText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_CONTIENT, key);
}
inline const std::string& openingText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_OPENING, key);
}
inline const std::string& serifText(std::string_view key)
{
    return DefineString::getInstance().getDefineString(DefineString::DEFINE_FILE_SERIF, key);
}
