#pragma once

#include <functional>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "standin/server/Player.h"

namespace standin {

// The fields of a reply after its result code.
using Fields = std::vector<std::string>;

// Thrown by a script that refuses a request: the name of a result code, without its
// "SERVER_RETURN_CODE_", and the reply's fields. The server undoes the script's changes.
struct Refusal
{
    std::string code = {};
    Fields fields = {};
};

// The fields of a request.
class Form
{
public:
    explicit Form(const std::string& body);

    // "" when there is no such field.
    std::string field(const std::string& name) const;
    // The comma-separated values of a field.
    std::vector<std::string> list(const std::string& name) const;
    // The lists of the fields `stem`0, `stem`1 and so on, up to the first that is missing.
    Table lists(const std::string& stem) const;

private:
    std::map<std::string, std::string> _fields;  // still URL-encoded
};

// A request to a script, with everything that its reply may depend on.
class Call : public Form
{
public:
    Call(const std::string& form, const Data& data, Players& players, std::time_t now,
         std::mt19937& random);

    // A copy of a shared table, or with "player/" of the requesting player's. Empty when missing.
    Table table(const std::string& name) const;
    Player& player() const;
    // A numbered column of the requesting player's tables "user_data" and "user_chara".
    std::string& dataColumn(const char* number) const;
    std::string& charaColumn(const char* number) const;

    // A random one of the choices; refuses when there is none.
    template <class Choices>
    auto pickOne(const Choices& choices) const
    {
        if (choices.empty()) throw Refusal{"DATA_NONE", {"nothing to choose from"}};
        return choices[random() % choices.size()];
    }
    // The index of a random one of the weights; refuses when all are 0.
    std::size_t pickByWeight(const std::vector<long>& weights) const;
    // A random number from 0 to `limit` - 1.
    long below(long limit) const { return static_cast<long>(random()) % limit; }
    bool happens(long percent) const { return below(100) < percent; }

    const Data& data;
    Players& players;
    const std::time_t now;
    std::mt19937& random;
};

using Script = std::function<Fields(Call&)>;

}  // namespace standin
