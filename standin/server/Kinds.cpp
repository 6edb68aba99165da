#include "standin/server/Kinds.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "standin/server/Rows.h"

namespace standin {

namespace {

// A part of the request that chooses a file: only plain names pass.
std::string fileName(const std::string& value)
{
    if (!std::all_of(value.begin(), value.end(), [](unsigned char c) { return std::isalnum(c); }))
        throw Refusal{"PARAM_ERROR", {"no such table"}};
    return value;
}

// Puts the request's fields into a pattern.
std::string fill(const std::string& pattern, const Call& call)
{
    const std::size_t open = pattern.find('{');
    if (open == pattern.npos) return pattern;
    const std::size_t close = pattern.find('}', open);
    const std::string value = fileName(call.field(pattern.substr(open + 1, close - open - 1)));
    return pattern.substr(0, open) + value + fill(pattern.substr(close + 1), call);
}

// Text typed by the player must end neither a field of a reply nor a row of the player's file.
std::string storable(std::string text)
{
    for (const auto& [wrong, substitute] :
         {std::pair{",", "，"}, {"@", "＠"}, {"\n", "#n"}, {"\t", " "}}) {
        for (std::size_t at = 0; (at = text.find(wrong, at)) != text.npos;) {
            text.replace(at, 1, substitute);
        }
    }
    return text;
}

}  // namespace

Script fields(const std::string& pattern)
{
    return [words = cut(pattern, ' ')](Call& call) {
        Fields reply;
        for (const std::string& word : words) {
            if (word.empty()) continue;
            if (std::isdigit(static_cast<unsigned char>(word[0]))) {
                reply.push_back(word);
            } else if (word[0] == '#') {
                reply.push_back(std::to_string(call.table(fill(word.substr(1), call)).size()));
            } else {
                const auto rows = joinRows(call.table(fill(word, call)), "@");
                reply.insert(reply.end(), rows.begin(), rows.end());
            }
        }
        return reply;
    };
}

Script tables(const std::string& folder, const std::string& choice, const Joints& joints)
{
    return [=](Call& call) {
        std::vector<std::string> texts;
        for (const std::string& number : call.list(choice)) {
            const Table table = call.table(folder + "/" + fileName(number));
            texts.push_back(join(joinRows(table, joints.columns), joints.rows));
        }
        return Fields{join(texts, "\n-\n")};
    };
}

Script wholeTable(const std::string& table, const Joints& joints)
{
    return [=](Call& call) {
        return Fields{join(joinRows(call.table(table), joints.columns), joints.rows)};
    };
}

Script scenes(const std::string& table)
{
    return [=](Call& call) {
        Fields reply;
        std::string scene;
        for (const Row& line : call.table(fill(table, call))) {
            const Row rest(line.begin() + 1, line.end());
            if (reply.empty() || line[0] != scene) reply.push_back(scene = line[0]);
            reply.back() += "@" + join(rest, "@");
        }
        return reply;
    };
}

Script selectColumns(const std::string& table, const std::vector<std::string>& always)
{
    return [=](Call& call) {
        Row record;
        for (const std::string& number : always.empty() ? call.list("column_no") : always) {
            const std::string* const value = call.player().column(table, number);
            record.push_back(value ? *value : "0");
        }
        return Fields{"1", join(record, "@")};
    };
}

Script updateColumns(const std::string& table)
{
    return [=](Call& call) {
        const auto numbers = call.list("column_no");
        auto values = call.list("param");
        if (values.empty()) values = {""};  // a single text was cleared
        if (values.size() != numbers.size())
            throw Refusal{"PARAM_ERROR", {"a value for each column"}};
        for (std::size_t i = 0; i < numbers.size(); ++i) {
            std::string* const column = call.player().column(table, numbers[i]);
            if (!column) throw Refusal{"PARAM_ERROR", {"column " + numbers[i]}};
            *column = storable(values[i]);
        }
        return Fields();
    };
}

}  // namespace standin
