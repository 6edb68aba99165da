#!/usr/bin/env python3
"""Makes the game's pictures, sounds and texts: make.py FOLDER RECIPES

Pictures and sounds come from the tables beside this file, and what lies in "files" is taken as it
is. Only what has changed is made again: RECIPES keeps what each file was made from.
"""
import concurrent.futures
import pathlib
import shutil
import sys

import animations
import font
import pictures
import sounds

HERE = pathlib.Path(__file__).parent


def copy(recipe, file):
    shutil.copyfile(recipe.splitlines()[0], file)


def jobs():
    """What to make: the file's name, its recipe and who makes it from that."""
    yield "FOT-PopJoyStd-B.ttf", font.recipe(), font.make
    for name, svg in pictures.recipes().items():
        yield f"hd/{name}", svg, pictures.draw
    for name, tune in sounds.recipes().items():
        yield name, tune, sounds.play
    for name, text in animations.recipes().items():
        yield name, text, animations.write
    copies = {str(file.relative_to(HERE / "files")): file
              for file in (HERE / "files").rglob("*") if file.is_file()}
    for name, file in copies.items():
        yield name, f"{file}\n{file.stat().st_mtime_ns}", copy


def make(file, kept, recipe, maker):
    if file.exists() and kept.exists() and kept.read_text() == recipe:
        return
    file.parent.mkdir(parents=True, exist_ok=True)
    kept.parent.mkdir(parents=True, exist_ok=True)
    maker(recipe, file)
    kept.write_text(recipe)  # last, so that whatever fails is made again


def main(folder, recipes):
    wanted = {name: job for name, *job in jobs()}
    for kept in recipes.rglob("*"):
        name = str(kept.relative_to(recipes))
        if kept.is_file() and name not in wanted:
            (folder / name).unlink(missing_ok=True)
            kept.unlink()
    with concurrent.futures.ProcessPoolExecutor() as pool:
        made = [pool.submit(make, folder / name, recipes / name, *job)
                for name, job in wanted.items()]
        for one in made:
            one.result()  # raises what went wrong


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2]))
