#include "GameLibs/Core/DownloadResources.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/FetchedFiles.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {

constexpr char kDownloadFolder[] = "/resource/download/";
constexpr char kUpdateFolder[] = "/resource/update/";
// Each list has the same name on the server and on the device, where it records the saved files.
constexpr char kDownloadList[] = "download.txt";
constexpr char kUpdateList[] = "update.txt";
constexpr auto kWhenMissing = Fetcher::Missing::AskPlayer;
constexpr char kPictureFolder[] = "image";  // also of the banners, which neither list names

// Unpacks and deletes an archive. "image/effect.zip" holds "effect/list.txt", which names the files
// below "effect/". Returns false when fetching the archive again may bring more: not for a file
// that it lacks, but for its list.
bool unpack(const std::string& archive, const std::string& folder)
{
    const engine::files::Archive packed(engine::files::writableFolder() + archive);
    bool complete = packed.isOpen();
    const auto read = [&](const std::string& name) {
        const std::string entry = folder + "/" + name;
        auto content = packed.read(entry);
        if (!content) {
            engine::warn("Error = %s", name.c_str());
            if (packed.has(entry)) complete = false;
        }
        return content;
    };
    // Each name once, or the list of a small archive could keep the game writing for hours.
    const std::optional<std::string> list = read("list.txt");
    if (!list) complete = false;
    const std::vector<std::string> listed = namesIn(list.value_or(""));
    for (const std::string& name : std::set(listed.begin(), listed.end())) {
        const auto content = read(name);
        if (!content) continue;
        if (keepFile(name, *content)) {
            engine::log("Success = %s", name.c_str());
        } else {
            engine::warn("Error2 = %s", name.c_str());
            complete = false;
        }
    }
    engine::log("リソースZIP取得完了");
    CPPMyStd::deleteFile(archive);
    return complete;
}

// A file that can't be written, as on a full device, or a broken archive isn't noted as saved: the
// game begins without it, and fetches it again the next time.
void responceSaveDownload(const std::string& name, const std::string& content)
{
    if (!keepFile(name, content)) return;
    const std::string file = name.substr(name.rfind('/') + 1);
    const auto pieces = CPPMyStd::split(file, ".");
    const bool isArchive = pieces.size() > 1 && pieces[1] == "zip";
    if (isArchive && !unpack(name, std::string(pieces[0]))) return;
    CPPMyStd::appendFile(kDownloadList, name + "\n");
}

void responceSaveUpdate(const std::string& name, const std::string& content)
{
    if (keepFile(name, content)) CPPMyStd::appendFile(kUpdateList, name + "\n");
}

}  // namespace

DownloadResources& DownloadResources::getInstance()
{
    static auto* const resources = new DownloadResources;
    return *resources;
}

bool DownloadResources::checkComplete()
{
    const bool stepDone = _fetcher->check();
    if (stepDone) {
        _step = _step == Step::Updates ? Step::Start : Step(static_cast<int>(_step) + 1);
        beginStep();
    }
    publishProgress();
    return stepDone && _step == Step::Start;
}

void DownloadResources::loadAfresh()
{
    _step = Step::Start;
    _fetcher->start({}, {}, {});
    publishProgress();
}

void DownloadResources::forgetSaved()
{
    CPPMyStd::deleteFile(kDownloadList);
    CPPMyStd::deleteFile(kUpdateList);
    std::error_code error;
    std::filesystem::remove_all(engine::files::writableFolder() + kPictureFolder, error);
}

void DownloadResources::beginStep()
{
    switch (_step) {
        case Step::Start:
            return;
        case Step::DownloadList:
            return requestList(kDownloadFolder, kDownloadList);
        case Step::Downloads:
            return sendRequestDownload();
        case Step::UpdateList:
            return requestList(kUpdateFolder, kUpdateList);
        case Step::Updates:
            return sendRequestUpdate();
    }
}

void DownloadResources::requestList(const std::string& folder, const std::string& list)
{
    _fetcher->start(
        folder, {list},
        [this](const auto&, const std::string& content) { _listed = namesIn(content); },
        kWhenMissing);
}

// Fetches the listed files that haven't been saved yet. Names that the server has dropped leave the
// local list; their files stay.
void DownloadResources::sendRequestDownload()
{
    const std::string text = CPPMyStd::readFile(kDownloadList).value_or("");
    const std::set<std::string_view> listed(_listed.begin(), _listed.end());
    std::set<std::string_view> saved;
    std::string stillListed;
    for (const std::string_view name : CPPMyStd::split(text, "\n")) {
        if (!listed.contains(name)) continue;
        saved.insert(name);
        stillListed.append(name) += '\n';
    }
    if (stillListed != text) CPPMyStd::writeFile(kDownloadList, stillListed);

    std::vector<std::string> missing;
    std::copy_if(_listed.begin(), _listed.end(), std::back_inserter(missing),
                 [&](const std::string& name) { return !saved.contains(name); });
    _fetcher->start(kDownloadFolder, std::move(missing), responceSaveDownload, kWhenMissing);
}

// Fetches the update list from the first name that differs from the local list, which is cut there.
void DownloadResources::sendRequestUpdate()
{
    const std::string text = CPPMyStd::readFile(kUpdateList).value_or("");
    const auto saved = CPPMyStd::split(text, "\n");
    const auto changed =
        std::mismatch(_listed.begin(), _listed.end(), saved.begin(), saved.end()).first;
    if (changed != _listed.end()) {
        std::string same;
        for (auto name = _listed.begin(); name != changed; ++name) {
            same += *name + '\n';
        }
        CPPMyStd::writeFile(kUpdateList, same);
    }
    _fetcher->start(kUpdateFolder, {changed, _listed.end()}, responceSaveUpdate, kWhenMissing);
}

void DownloadResources::publishProgress()
{
    Progress progress;
    if (_step == Step::DownloadList) progress = {popupText("GetDownloadList")};
    if (_step == Step::UpdateList) progress = {popupText("GetUpdateList")};
    if (_step == Step::Downloads || _step == Step::Updates) {
        progress = {generalText("StartUpResource"), _fetcher->position(), _fetcher->count()};
    }
    const std::lock_guard lock(_mutex);
    _progress = std::move(progress);
}

DownloadResources::Progress DownloadResources::progress() const
{
    const std::lock_guard lock(_mutex);
    return _progress;
}
