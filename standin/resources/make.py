#!/usr/bin/env python3
"""Makes the game's pictures, sounds and texts from the tables beside this file.

Only what has changed since the last run is made again: what each file was made from is kept
below RECIPES, and a file whose row has gone is removed.
"""
import concurrent.futures
import pathlib
import shutil
import sys

import pictures
import sounds

HERE = pathlib.Path(__file__).parent
FONT = "/usr/share/fonts/opentype/mplus/Mplus1-Black.otf"


def make(file, recipe, kept, maker):
    file.parent.mkdir(parents=True, exist_ok=True)
    kept.parent.mkdir(parents=True, exist_ok=True)
    maker(recipe, file)
    kept.write_text(recipe)  # last, so that whatever fails is made again


def main(out, recipes):
    jobs = {f"hd/{name}": (svg, pictures.draw) for name, svg in pictures.recipes(HERE).items()}
    jobs |= {name: (tune, sounds.play) for name, tune in sounds.recipes(HERE).items()}

    for kept in recipes.rglob("*.*"):
        name = str(kept.relative_to(recipes))
        if kept.is_file() and name not in jobs:
            (out / name).unlink(missing_ok=True)
            kept.unlink()

    with concurrent.futures.ProcessPoolExecutor() as pool:
        running = []
        for name, (recipe, maker) in jobs.items():
            file, kept = out / name, recipes / name
            if not (file.exists() and kept.exists() and kept.read_text() == recipe):
                running.append(pool.submit(make, file, recipe, kept, maker))
        for job in running:
            job.result()

    shutil.copytree(HERE / "files", out, dirs_exist_ok=True)
    shutil.copyfile(FONT, out / "FOT-PopJoyStd-B.ttf")


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2]))
