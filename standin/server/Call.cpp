#include "standin/server/Call.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <numeric>

namespace standin {

namespace {

// Replaces each "+" by a blank, and each "%" with two hexadecimal digits by their byte.
std::string decode(const std::string& text)
{
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        decoded += text[i] == '+' ? ' ' : text[i];
        if (text[i] != '%' || text.size() - i < 3) continue;
        const char* const digits = &text[i + 1];
        unsigned char byte = 0;
        if (std::from_chars(digits, digits + 2, byte, 16).ptr != digits + 2) continue;
        decoded.back() = static_cast<char>(byte);
        i += 2;
    }
    return decoded;
}

}  // namespace

Form::Form(const std::string& body)
{
    for (const std::string& field : cut(body, '&')) {
        const std::size_t equals = field.find('=');
        if (equals != field.npos) _fields[field.substr(0, equals)] = field.substr(equals + 1);
    }
}

std::string Form::field(const std::string& name) const
{
    const auto found = _fields.find(name);
    return found == _fields.end() ? "" : decode(found->second);
}

std::vector<std::string> Form::list(const std::string& name) const
{
    const auto found = _fields.find(name);
    if (found == _fields.end() || found->second.empty()) return {};
    std::vector<std::string> values = cut(found->second, ',');
    for (std::string& value : values) {
        value = decode(value);
    }
    return values;
}

Table Form::lists(const std::string& stem) const
{
    Table all;
    for (Row next; !(next = list(stem + std::to_string(all.size()))).empty();) {
        all.push_back(next);
    }
    return all;
}

Call::Call(const std::string& form, const Data& data, Players& players, std::time_t now,
           std::mt19937& random)
    : Form(form), data(data), players(players), now(now), random(random)
{
}

Table Call::table(const std::string& name) const
{
    if (name.starts_with(kPlayersTable)) return player().table(name.substr(kPlayersTable.size()));
    return data.table(name, now);
}

Player& Call::player() const
{
    const auto id = static_cast<std::uint32_t>(std::strtoul(field("own_id").c_str(), nullptr, 10));
    if (id == 0) throw Refusal{"PARAM_ERROR", {"own_id"}};
    return players.player(id, now);
}

std::string& Call::dataColumn(const char* number) const
{
    return player().value(userData::kTable, number);
}

std::string& Call::charaColumn(const char* number) const
{
    return player().value(chara::kTable, number);
}

std::size_t Call::pickByWeight(const std::vector<long>& weights) const
{
    long left = below(std::max(std::accumulate(weights.begin(), weights.end(), 0L), 1L));
    for (std::size_t i = 0; i < weights.size(); ++i) {
        left -= weights[i];
        if (left < 0) return i;
    }
    throw Refusal{"DATA_NONE", {"nothing to choose from"}};
}

}  // namespace standin
