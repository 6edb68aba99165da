#include "GameLibs/PopUps/Connecting.h"

#include "GameLibs/GameData/ServerTable.h"
#include "GameLibs/PopUps/CommonPopUp.h"

namespace {

constexpr float kFullPercent = 100;

// There is one popup, and so one wait.
std::shared_ptr<Connecting>& running()
{
    static std::shared_ptr<Connecting> running;
    return running;
}

}  // namespace

Connecting& connecting(const engine::Object* screen)
{
    CommonPopUp::getInstance().createProgressConnecting();
    running() = std::shared_ptr<Connecting>(new Connecting(screen));
    return *running();
}

// --- The parts of a wait

Connecting& Connecting::until(std::function<bool()> arrived, float mark)
{
    return add({.arrived = std::move(arrived), .mark = mark});
}

Connecting& Connecting::ask(Request request, std::function<void(const Reply&)> parse, float mark)
{
    const auto exchange = std::make_shared<Exchange>(request);
    return add({.begin = [exchange, request] { exchange->ask(request.fields, request.caller); },
                .arrived =
                    [exchange, parse] {
                        return exchange->check([&parse](const Reply& reply) {
                            if (parse) parse(reply);
                        });
                    },
                .mark = mark});
}

Connecting& Connecting::reload(ServerTable& table, float mark)
{
    return add({.begin = [&table] { table.select(); },
                .arrived = [&table] { return table.checkSelect(); },
                .mark = mark});
}

Connecting& Connecting::add(Part part)
{
    const float last = _parts.empty() ? 0 : _parts.back().mark;
    if (part.mark <= 0) part.mark = (last + kFullPercent) / 2;
    _parts.push_back(std::move(part));
    return *this;
}

Connecting& Connecting::then(std::function<void()> next)
{
    if (_parts.empty()) until([] { return true; });
    _parts.back().next = std::move(next);
    return *this;
}

// --- Waiting

void Connecting::update()
{
    const auto wait = running();  // keeps the wait alive: its calls may begin another
    if (wait) wait->step();
}

void Connecting::resume()
{
    if (running()) CommonPopUp::getInstance().createProgressConnecting();
}

void Connecting::step()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    if (!popup.hasProgress()) {
        // Retry resumes the wait, unless another popup has ended it before or behind the error.
        if (!popup.isErrorShown() || popup.covers()) running() = nullptr;
        return;
    }
    while (_current < _parts.size()) {
        const Part& part = _parts[_current];
        if (!std::exchange(_begun, true) && !call(part.begin)) return;
        const bool arrived = !_screen || part.arrived();
        if (!isShown()) return;
        if (!arrived) {
            popup.controlProgress(part.mark);
            return;
        }
        _begun = false;
        if (++_current < _parts.size() && !call(part.next)) return;
    }
    if (!popup.controlProgress(kFullPercent)) return;
    running() = nullptr;
    popup.setFlag(CommonPopUp::Handled);
    if (!_parts.empty()) call(_parts.back().next);
}

// False when another popup or another wait has taken the place of this one.
bool Connecting::isShown() const
{
    return running().get() == this && CommonPopUp::getInstance().hasProgress();
}

// Returns true when the wait goes on after the function.
bool Connecting::call(const std::function<void()>& function) const
{
    const engine::Ref<const engine::Object> screen = _screen.lock();
    if (function && screen) function();
    return isShown();
}
