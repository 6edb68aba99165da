#!/usr/bin/env python3
"""Makes the game's pictures, animations, sounds, texts and font.

  make.py FOLDER    brings FOLDER up to date
  make.py           only checks the tables, for example for a name that is given twice

A file is made from a recipe: the SVG text of a picture, the notes of a tune. Pictures, sounds and the
font are kept in a cache, each under the hash of its recipe, and so made once for all checkouts.
The cache, ~/.cache/velnor/resources, can be deleted at any time.
"""
import concurrent.futures
import hashlib
import json
import os
import shutil
import sys
import tempfile
from pathlib import Path

import animations
import font
import pictures
import sounds
import texts
from tables import HERE, joined

# A container's user may have no home, where the cache would be.
if not os.access(os.path.expanduser("~"), os.W_OK):
    os.environ.setdefault("XDG_CACHE_HOME", str(HERE.parents[1] / "build-cache"))
CACHE = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "velnor/resources"


def jobs():
    """Yields each file's source, its name, its recipe and the function that makes the file.
    Without a function, the recipe is the file's content."""
    yield "font.py", "FOT-PopJoyStd-B.ttf", font.recipe().encode(), font.make
    for table, name, svg in pictures.recipes():
        yield table, f"hd/{name}", svg.encode(), pictures.draw
    for table, name, tune in sounds.recipes():
        yield table, name, tune.encode(), sounds.play
    for table, name, text in (*animations.recipes(), *texts.recipes()):
        yield table, name, text.encode(), None
    for file in (HERE / "files").rglob("*"):
        if file.is_file():
            yield "files", str(file.relative_to(HERE / "files")), file.read_bytes(), None


def cache_name(name, recipe):
    return hashlib.sha256(recipe).hexdigest()[:32] + Path(name).suffix


def make_cached(name, recipe, maker):
    """Makes a file beside its place and renames it, because other builds use the cache meanwhile."""
    with tempfile.TemporaryDirectory(dir=CACHE) as scratch:
        maker(recipe.decode(), Path(scratch) / name)
        (Path(scratch) / name).replace(CACHE / name)


def fill_cache(wanted):
    """Makes the files that the cache lacks. `wanted` has each one's name and job by cache name."""
    CACHE.mkdir(parents=True, exist_ok=True)
    with concurrent.futures.ProcessPoolExecutor() as pool:
        places = {pool.submit(make_cached, cached, recipe, maker): f"{table}: {name}"
                  for cached, (name, table, recipe, maker) in wanted.items()
                  if maker and not (CACHE / cached).exists()}
        for made in concurrent.futures.as_completed(places):
            if error := made.exception():
                pool.shutdown(cancel_futures=True)
                raise SystemExit(f"{places[made]}: {type(error).__name__}: {error}")


def update(folder, wanted):
    """Writes the files whose recipes have changed, and deletes those that are no longer wanted."""
    index = folder.with_suffix(".json")  # the cache name of every file in the folder
    before = json.loads(index.read_text()) if index.exists() else {}
    now = {name: cache_name(name, recipe) for name, (_, recipe, _) in wanted.items()}
    changed = [name for name in now if before.get(name) != now[name] or not (folder / name).exists()]
    fill_cache({now[name]: (name, *wanted[name]) for name in changed})

    index.unlink(missing_ok=True)  # an update that is interrupted begins again
    for name in before.keys() - now.keys():
        (folder / name).unlink(missing_ok=True)
    for name in changed:
        _, recipe, maker = wanted[name]
        (folder / name).parent.mkdir(parents=True, exist_ok=True)
        if maker:
            shutil.copyfile(CACHE / now[name], folder / name)
        else:
            (folder / name).write_bytes(recipe)
    beside = folder.with_suffix(".new")
    beside.write_text(json.dumps(now))
    beside.replace(index)  # a full disk leaves no half of it, which no later update could read


if __name__ == "__main__":
    files = joined(jobs())
    if len(sys.argv) > 1:
        update(Path(sys.argv[1]), files)
