"""How the scripts beside this one turn a drawing into a picture. Needs librsvg2-bin and pngquant."""
import subprocess

INK = "#3A2A4D"


def draw(svg, target, *options, quality="80-98", env=None):
    """The options are those of rsvg-convert. What looks poor with few colours keeps all of them."""
    png = subprocess.run(["rsvg-convert", *options], input=svg.encode(), stdout=subprocess.PIPE, check=True, env=env).stdout
    small = subprocess.run(["pngquant", f"--quality={quality}", "--strip", "-"], input=png, stdout=subprocess.PIPE).stdout
    target.write_bytes(small or png)
