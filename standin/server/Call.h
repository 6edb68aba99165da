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

// A script that can't do what it is asked ends with the name of a result code, without its
// "SERVER_RETURN_CODE_", and the fields that go with it. What it has changed so far is taken back.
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
    // A field that holds values apart by commas.
    std::vector<std::string> list(const std::string& name) const;

private:
    std::map<std::string, std::string> _fields;  // as they came, still encoded
};

// A request to a script, with everything that its reply may depend on.
class Call : public Form
{
public:
    Call(const std::string& form, const std::string& address, const Data& data, Players& players,
         std::time_t now, std::mt19937& random);

    // --- Tables

    // One of the asking player's is "player/monster", any other one is shared. Empty when missing.
    Table table(const std::string& name) const;
    Player& player() const;

    const std::string address;  // where the question comes from
    const Data& data;
    Players& players;
    const std::time_t now;
    std::mt19937& random;
};

using Script = std::function<Fields(Call&)>;

}  // namespace standin
