#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Files.h"
#include "engine/Log.h"

// A test with an empty running scene, stepped by hand.
class Stage : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::setVerbose(std::getenv("VELNOR_VERBOSE") != nullptr);
        engine::director().reset();
        engine::display() = engine::Display();
        engine::director().replace(scene);
        engine::director().step();
    }
    void TearDown() override { engine::director().reset(); }

    // As on a phone: the game's pictures have two pixels for each point.
    static void usePictures(const std::string& resources)
    {
        engine::display().setContentScale(2);
        engine::files::setResourceFolders({resources});
        engine::files::setSearchPaths({"hd"});
    }

    static void steps(int count)
    {
        for (int i = 0; i < count; ++i) {
            engine::director().step();
        }
    }

    // Steps until another thread or a server meets the condition; false after a time limit.
    template <class Condition>
    static bool stepUntil(Condition condition)
    {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(90);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > limit) return false;
            steps(1);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }

    static void tap(engine::Vec place)
    {
        engine::director().fingerDown(0, place);
        engine::director().fingerUp(0, place);
    }

    engine::Ref<engine::Layer> scene = engine::make<engine::Layer>();
};
