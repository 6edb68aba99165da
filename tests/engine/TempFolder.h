#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>

// A folder of its own for a test, deleted with the object. Names are added as to a string.
class TempFolder
{
public:
    TempFolder()
    {
        EXPECT_TRUE(mkdtemp(_path.data())) << "Can't make " << _path;
        _path += '/';
    }
    ~TempFolder() { std::filesystem::remove_all(_path); }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    operator const std::string&() const { return _path; }
    std::string operator+(const std::string& name) const { return _path + name; }

private:
    std::string _path = testing::TempDir() + "test_XXXXXX";
};
